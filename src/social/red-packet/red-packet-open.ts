import { Config } from '../../defs/config';
import type { RedPackEntry } from '../../defs/records/red-packet';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { loadPicture } from '../../res/loading/pictures';
import { closeButton, colours, fontSizes, GameWindow, text } from '../../ui/kit/index';
import { isStillWanted } from '../../ui/opening';
import type { WindowDefinition } from '../../ui/windows';
import { currencyNameOf } from './packets';

const WIDTH = 340;
const HEIGHT = 420;
const DEFAULT_PORTRAIT = 'Socialize/smallPinIcon.png';
/** The sender's portrait lies in the round frame of the background picture. */
const PORTRAIT = { y: 0.2 * HEIGHT, size: 62 } as const;

const shrinking = { overflow: 'shrink' } as const;

const openLayout = {
  name: 'RedPacketOpen',
  size: [WIDTH, HEIGHT],
  image: 'Socialize/redPack_open_bg.png',
  blocks: true,
  children: [
    {
      name: 'head',
      at: [0, PORTRAIT.y],
      size: [PORTRAIT.size, PORTRAIT.size],
      image: { image: DEFAULT_PORTRAIT, fixedSize: true },
      bind: 'head',
    },
    text('lab_name', 0, 16, { ...shrinking, size: fontSizes.large }, { size: [280, 26], bind: 'lab_name' }),
    text('lab_msg', 0, -14, { ...shrinking, size: fontSizes.normal }, { size: [280, 24], bind: 'lab_msg' }),
    text(
      'lab_gold',
      0,
      -76,
      { ...shrinking, size: 34, color: colours.highlight, title: true },
      { size: [290, 48], bind: 'lab_gold' },
    ),
    {
      name: 'btn_details',
      at: [0, -160],
      size: [180, 32],
      onClick: 'onClickDetailsHandler',
      children: [text('word', 0, 0, { text: '查看领取详情>', size: fontSizes.normal, color: colours.highlight })],
    },
    closeButton('btn_close', [WIDTH / 2 - 26, HEIGHT / 2 - 26], 'onCloseView'),
  ],
} as const;

/** Shows how much the player got from a red packet. */
class RedPacketOpen extends GameWindow {
  declare readonly head: Node;
  declare readonly lab_name: Label;
  declare readonly lab_msg: Label;
  declare readonly lab_gold: Label;
  private portraitPath = '';

  /** Shows the sender, his greeting and how much the player got from his red packet. */
  updateView({ sUserName, sMsg, nGoldType, ownerGender, ownerJob }: RedPackEntry, amount: number) {
    this.lab_name.text = sUserName;
    this.lab_msg.text = sMsg;
    this.lab_gold.text = `${amount}${currencyNameOf(nGoldType)}`;
    const isSenderKnown = ownerGender !== undefined && ownerJob !== undefined;
    this.showPortrait(isSenderKnown ? `gameres/ui/redpack_img-${ownerGender}${ownerJob}.png` : DEFAULT_PORTRAIT);
  }

  /** Shows the sender's portrait, and the default one until it has loaded. */
  private showPortrait(path: string) {
    const sprite = this.head.ensureComponent(Sprite);
    sprite.image = DEFAULT_PORTRAIT;
    this.portraitPath = path;
    loadPicture(path, (frame) => {
      if (frame && this.isValid && this.portraitPath === path) sprite.frame = frame;
    });
  }

  /** Opens the list of players who have taken a share. */
  onClickDetailsHandler() {
    Config.MainScene?.open('RedPacketSend');
  }

  onCloseView() {
    this.node.active = false;
  }
}

export const redPacketOpen: WindowDefinition = {
  prefab: prefab('prefab/socialize/RedPacketOpen', openLayout, RedPacketOpen),
  hidesOnClose: true,
};

/** Shows how much the player got from the red packet that he tapped last. */
export function showOpenedPacket(amount: number) {
  const { selectedData: entry } = Config;
  if (entry && isStillWanted('RedPacketOpen'))
    Config.MainScene?.open('RedPacketOpen')?.getComponent(RedPacketOpen)?.updateView(entry, amount);
}
