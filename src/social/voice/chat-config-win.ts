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
import type { WindowDefinition } from '../../ui/windows';
import { chatConfigLayout, chatConfigToggleLayout } from './chat-config-win.layout';
import { type Room, roomOrReason } from './rooms';

/** A switch takes effect in the frame after it was changed. */
const SWITCH_DELAY_SECONDS = 0.01;
/** Time from the choice of a room until the player enters it. */
const ENTER_DELAY_MS = 1000;

const NO_ROOM: Room = { type: 0, name: '' };
/** The state of the voice chat before the player has entered a room. */
const initialState = () => ({
  room: NO_ROOM,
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
export function leaveVoiceChat() {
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
    this.node.ensureComponent(WindowTouchMove);
    this.listen('VOICE_EVENT', (word) => this.onevent(word));
    this.vocieCheck.setIsCheckedWithoutNotify(voice.isSoundOn);
    this.microphoneCheck.setIsCheckedWithoutNotify(voice.isMicrophoneOn);
    this.showSwitches();
    // Without a connection, the rooms are listed as soon as `afreshlink` has opened one.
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
    if (!VoiceSocket._socket.connected && Number(boVoice)) VoiceSocket.connect(sVoiceIP, Number(nVoicePort));
  }

  /** Handles news of the voice server and the host app. */
  private onevent(eventName: string) {
    if (eventName === 'onvoiceopen') this.createselecet(VoiceSocket._roomtypes);
    if (eventName === 'onvoiceclose') {
      this.onexitroom();
      this.createselecet([]);
    }
    if (eventName === 'onexitroom') this.onexitroom();
    if (eventName === 'onenterroomsuccess') {
      this.vocieCheck.isChecked = true;
      this.microphoneCheck.isChecked = true;
    }
  }

  // ---- rooms

  /** Lists the rooms of the voice chat. A tap on one enters it. */
  private createselecet(roomLabels: readonly string[]) {
    const { node } = this.chatRommContentNode;
    node.removeAllChildren();
    for (const label of roomLabels) {
      const row = node.addChild(roomRow.instantiate());
      row.ensureComponent(ChatConfigToggle).toggleName.text = label;
      const toggle = row.ensureComponent(Toggle);
      toggle.setIsCheckedWithoutNotify(label === voice.chosenLabel);
      toggle.onChange = (isChecked) => isChecked && this.routeSelect(label);
    }
    this.nothing.node.active = roomLabels.length === 0;
  }

  /** Leaves the current room, and enters the chosen one a little later. */
  private routeSelect(label: string) {
    if (label === voice.chosenLabel) return;
    this.onexitroom();
    // For a label that this client doesn't know, the player enters his last room again.
    const room = roomOrReason(label) ?? voice.room;
    if (typeof room === 'string') return onShowTip(room);
    this.selectRoom(label);
    voice.room = room;
    voice.cancelEntry = clock.after(ENTER_DELAY_MS, () => {
      voice.isInside = room.type > 0;
      VoiceSocket.switchroom(ROOM_CMD.enter, room.type, room.name);
    });
  }

  /** Marks a room as the chosen one in the list. */
  private selectRoom(label: string) {
    voice.chosenLabel = label;
    const chosenIndex = VoiceSocket._roomtypes.indexOf(label);
    for (const [index, toggle] of this.chatRommContentNode.toggles.entries())
      toggle.setIsCheckedWithoutNotify(index === chosenIndex);
  }

  /** Leaves the room. After that any room can be chosen, including the same one. */
  private onexitroom() {
    voice.cancelEntry();
    this.selectRoom('');
    this.vocieCheck.isChecked = false;
    this.microphoneCheck.isChecked = false;
    if (voice.isInside) VoiceSocket.exitroom(voice.room.type, voice.room.name);
    voice.isInside = false;
  }

  // ---- switches

  /** Turns the sound of the voice chat on or off. The host app, which plays it, is told in the next frame. */
  voiceSet(isOn: boolean) {
    voice.isSoundOn = isOn;
    this.scheduleOnce(() => {
      this.showSwitches();
      VoiceSocket.switchsound(isOn);
    }, SWITCH_DELAY_SECONDS);
  }

  /** Turns the microphone on or off. The host app, which records it, is told in the next frame. */
  microphoneSet(isOn: boolean) {
    voice.isMicrophoneOn = isOn;
    this.scheduleOnce(() => {
      this.showSwitches();
      VoiceSocket.switchMic(isOn);
    }, SWITCH_DELAY_SECONDS);
  }

  /** Shows at the switches for sound and microphone whether they are off. */
  private showSwitches() {
    this.vocieOffNode.node.active = !this.vocieCheck.isChecked;
    this.microphoneOffNode.node.active = !this.microphoneCheck.isChecked;
  }

  onCloseView() {
    this.node.destroy();
  }
}

export const chatConfigWin: WindowDefinition = {
  prefab: prefab('prefab/ChatConfigWin', chatConfigLayout, ChatConfigWin),
};
