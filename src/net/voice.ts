import { Config } from '../defs/config';
import { EventMgr } from '../engine/event-bus';
import type { SocketData } from './bytes';
import { Gate } from './gate';
import { netHost } from './host';

/** Values of `CMD` in messages to and from the voice server. */
const CMD_CONFIG = 1;
const CMD_ROOM = 2;

/** Values of `RoomCmdType`. */
export const ROOM_CMD = { enter: 1, leave: 2 } as const;

interface VoiceConfig {
  GME: { _appid: string; OpenID: string | number; Key: string };
  RoomTypes: string[];
}
interface VoiceRoom {
  RoomMarkName: string;
}

/** The control connection of the voice chat. The voice server names the rooms; the host app handles the sound. */
class VoiceControl {
  /** Id and key of the voice service. Both come from the voice server before they are used. */
  private _appid = '';
  private _appkey = '';
  /** The player's id at the voice service; a random one until the voice server has sent it. */
  _openid: string | number = 10000 + Math.floor(Math.random() * 99);
  /** Kinds of rooms, after "关闭" for none. */
  _roomtypes: string[] = [];

  readonly _socket = new Gate({
    onOpen: () => {
      this.sendCommand(CMD_CONFIG, { AreaName: Config.g_ServerName, CharacterName: Config.g_RoleName });
    },
    onData: (data) => this.onReceived(data),
    onLost: (how) => {
      if (how === 'failed') console.warn('the voice server cannot be reached');
      EventMgr.raiseEvent('VOICE_EVENT', 'onvoiceclose');
    },
  });

  connect(address: string, port: number) {
    this._socket.createSocket(address, port);
  }

  /** Asks the voice server to let the player enter or leave a room; `command` is a `ROOM_CMD`. */
  switchroom(command: number, roomType: string | number | null | undefined, roomName: string) {
    if (!roomType) return;
    this.sendCommand(CMD_ROOM, { RoomCmdType: command, RoomType: roomType, RoomName: roomName, OpenID: this._openid });
  }

  /** Leaves a voice room, at the host and at the voice server. */
  exitroom(roomType: string | number | null | undefined, roomName: string) {
    if (!roomType) return;
    netHost.sendtonative('exitAudioRoom', 'exit');
    this.switchroom(ROOM_CMD.leave, roomType, roomName);
  }

  /** Sets whether the player hears the others in the voice chat. */
  switchsound(isOn: boolean) {
    netHost.sendtonative('enableSpeaker', JSON.stringify({ enable: isOn }));
  }

  /** Sets whether the others in the voice chat hear the player. */
  switchMic(isOn: boolean) {
    netHost.sendtonative('enableMic', JSON.stringify({ enable: isOn }));
  }

  send(text: string) {
    if (!this._socket.send(text)) console.log('语音服务器已断开');
  }

  private sendCommand(CMD: number, DATA: object) {
    this.send(JSON.stringify({ CMD, DATA }));
  }

  private onReceived(data: SocketData) {
    try {
      const { CMD, DATA } = JSON.parse(typeof data === 'string' ? data : new TextDecoder().decode(data));
      if (CMD === CMD_CONFIG) this.onConfigured(DATA);
      else if (CMD === CMD_ROOM) this.onRoomNamed(DATA);
    } catch (error) {
      console.error('voice message dropped', error);
    }
  }

  /** The voice server has sent the kinds of rooms, and the access to the service that carries the sound (`GME`). */
  private onConfigured({ GME, RoomTypes }: VoiceConfig) {
    const { _appid, OpenID, Key } = GME;
    // The player chooses one of these. The first one means "off".
    this._roomtypes = ['关闭', ...RoomTypes];
    this._appid = _appid;
    this._openid = OpenID;
    this._appkey = Key;
    netHost.sendtonative('initAudio', JSON.stringify({ appid: _appid, openid: OpenID, key: Key }));
    EventMgr.raiseEvent('VOICE_EVENT', 'onvoiceopen');
  }

  /** The voice server has named the room that the player enters. */
  private onRoomNamed({ RoomMarkName }: VoiceRoom) {
    const room = { appid: this._appid, openid: this._openid, roomid: RoomMarkName, key: this._appkey };
    netHost.sendtonative('enterAudioRoom', JSON.stringify(room));
  }
}

export const VoiceSocket = new VoiceControl();
