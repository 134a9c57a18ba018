import { Config } from '../../defs/config';
import { input } from '../../engine/controls/input';
import { Toggle, type ToggleGroup } from '../../engine/controls/toggle';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { ROOM_CMD, VoiceSocket } from '../../net/voice';
import { onShowTip } from '../../ui/alert';
import { WindowTouchMove } from '../../ui/kit/window-touch-move';
import type { WindowRow } from '../../ui/windows';
import { chatConfigLayout, chatConfigToggleLayout } from './chat-config-win.layout';
import { type Room, roomOrReason } from './rooms';

const MARK_DELAY = 0.01;
const ENTER_DELAY = 1000;

const initialState = () => ({
  room: { type: 0, name: '' } as Room,
  isInside: false,
  /** Label of the chosen room, even if the player hasn't entered it yet. */
  chosenLabel: '',
  /** Cancels the delayed entry into the chosen room. */
  cancelEntry: () => {},
  isMicrophoneOn: false,
  isSoundOn: false,
});

/** The state of the voice chat. It is kept while the window is closed. */
const voice = initialState();

/** Leaves the room, and disconnects from the voice server, which identifies the player by his character. */
export function endTalk() {
  voice.cancelEntry();
  if (voice.isInside) VoiceSocket.exitroom(voice.room.type, voice.room.name);
  VoiceSocket._socket.activeClose();
  Object.assign(voice, initialState());
}

class ChatConfigToggle extends Component {
  declare readonly toggleName: Label;
}
const roomRow = prefab('prefab/chat/ChatConfigToggle', chatConfigToggleLayout, ChatConfigToggle);

/** Chooses a room of the voice chat, and switches sound and microphone. The host app records and plays the voices. */
export class ChatConfigWin extends Component {
  declare readonly vocieCheck: Toggle;
  declare readonly vocieOffNode: Label;
  declare readonly microphoneCheck: Toggle;
  declare readonly microphoneOffNode: Label;
  declare readonly chatRommContentNode: ToggleGroup;
  declare readonly nothing: Label;

  protected override onLoad() {
    this.node.need(WindowTouchMove);
    this.listen('VOICE_EVENT', (word) => this.onevent(word));
    this.vocieCheck.setIsCheckedWithoutNotify(voice.isSoundOn);
    this.microphoneCheck.setIsCheckedWithoutNotify(voice.isMicrophoneOn);
    this.showSwitches();
    if (VoiceSocket._socket.connected) this.createselecet(VoiceSocket._roomtypes);
    else this.onexitroom();
    this.afreshlink();
    // Otherwise one finger could drag the window while another one presses its switches.
    input.isMultiTouch = false;
  }

  protected override onDestroy() {
    input.isMultiTouch = true;
  }

  /** Connects to the voice server, if the game server has one. */
  afreshlink() {
    const { boVoice, sVoiceIP = '', nVoicePort } = Config.g_serverconfig;
    if (!VoiceSocket._socket.connected && boVoice) VoiceSocket.connect(sVoiceIP, Number(nVoicePort));
  }

  private onevent(word: string) {
    if (word === 'onvoiceopen') this.createselecet(VoiceSocket._roomtypes);
    if (word === 'onvoiceclose') {
      this.onexitroom();
      this.createselecet([]);
    }
    if (word === 'onexitroom') this.onexitroom();
    if (word === 'onenterroomsuccess') {
      this.vocieCheck.isChecked = true;
      this.microphoneCheck.isChecked = true;
    }
  }

  // ---- rooms

  private createselecet(words: readonly string[]) {
    const { node } = this.chatRommContentNode;
    node.removeAllChildren();
    for (const word of words) {
      const row = node.addChild(roomRow.make());
      row.need(ChatConfigToggle).toggleName.text = word;
      const toggle = row.need(Toggle);
      toggle.setIsCheckedWithoutNotify(word === voice.chosenLabel);
      toggle.changed = (isChecked) => isChecked && this.routeSelect(word);
    }
    this.nothing.node.active = words.length === 0;
  }

  private routeSelect(word: string) {
    if (word === voice.chosenLabel) return;
    this.onexitroom();
    const room = roomOrReason(word) ?? voice.room;
    if (typeof room === 'string') return onShowTip(room);
    this.choose(word);
    voice.room = room;
    voice.cancelEntry = clock.after(ENTER_DELAY, () => {
      voice.isInside = room.type > 0;
      VoiceSocket.switchroom(ROOM_CMD.enter, room.type, room.name);
    });
  }

  private choose(word: string) {
    voice.chosenLabel = word;
    const chosenIndex = VoiceSocket._roomtypes.indexOf(word);
    for (const [index, toggle] of this.chatRommContentNode.toggles.entries())
      toggle.setIsCheckedWithoutNotify(index === chosenIndex);
  }

  /** Leaves the room. After that any room can be chosen, including the same one. */
  private onexitroom() {
    voice.cancelEntry();
    this.choose('');
    this.vocieCheck.isChecked = false;
    this.microphoneCheck.isChecked = false;
    if (voice.isInside) VoiceSocket.exitroom(voice.room.type, voice.room.name);
    voice.isInside = false;
  }

  // ---- switches

  voiceSet(on: boolean) {
    voice.isSoundOn = on;
    this.scheduleOnce(() => {
      this.showSwitches();
      VoiceSocket.switchsound(on);
    }, MARK_DELAY);
  }

  microphoneSet(on: boolean) {
    voice.isMicrophoneOn = on;
    this.scheduleOnce(() => {
      this.showSwitches();
      VoiceSocket.switchMic(on);
    }, MARK_DELAY);
  }

  private showSwitches() {
    this.vocieOffNode.node.active = !this.vocieCheck.isChecked;
    this.microphoneOffNode.node.active = !this.microphoneCheck.isChecked;
  }

  onCloseView() {
    this.node.destroy();
  }
}

export const chatConfigWin: WindowRow = {
  prefab: prefab('prefab/ChatConfigWin', chatConfigLayout, ChatConfigWin),
};
