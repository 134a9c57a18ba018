import { MAX_SLOTS } from '../items/inventory';
import type { Sandbox } from '../sandbox';

const OPEN = 1;
const CLOSED = 2;

/** Name, zone and state. The client chooses the first one when the player has not chosen any before. */
const servers = [
  ['新手一区', '', OPEN],
  ['新手二区', '', OPEN],
  ['烈火一区', '烈火大区', OPEN],
  ['烈火二区', '烈火大区', CLOSED],
  ['斩浪一区', '斩浪大区', OPEN],
  ['斩浪二区', '斩浪大区', OPEN],
] as const;

/** The server list. All its servers lead to the same world. */
export const serverListResponse = ({ serverName }: Pick<Sandbox, 'serverName'>) => ({
  returnCode: 200,
  errorMessage: '',
  data: servers.map(([name, groupName, openOrClosed], i) => ({
    id: i + 1,
    gameId: 1000 + i,
    serverName: i === 0 ? serverName : name,
    groupName,
    isConnection: openOrClosed,
    currencyInfos: [{ curId: 1 }],
    serverAddr: '127.0.0.1',
    selfId: i + 1,
  })),
});

/** Palette colour of texts on buttons. */
const GOLD_TEXT = 216;

const enabled = (names: string) => Object.fromEntries(names.split(' ').map((name) => [name, 1]));
const disabled = (names: string) => Object.fromEntries(names.split(' ').map((name) => [name, 0]));

const playerDefaults = {
  ...enabled(
    'monName npcName showName bbName xueTiao showExp autoPack autoHP autoMP shunAutoHP smooth youXianShiQuWuPin',
  ),
  ...enabled('daoDaoCiSha autoLieHuo banYue autoFu chiXuDun heroAutoHP heroAutoMP humShowBlue autoWear'),
  ...enabled('daoShiDanTi daoShiBB daoShiZhiLiao guaJiZiDongDuoBi'),
  ...disabled(
    'yingYue shiTi onlyName chenghao jingZhiMov jingZhiLock pingBiHum pingBiMon heroDun autoKaiTian geWeiCiSsha',
  ),
  ...disabled('autoLongYing autoZhuRi chiXuYingShen myZiYu chixuShifa shunAutoMP chuanSongHP chuanSongMP autoLianGong'),
  ...disabled('heroShunAutoHP heroShunAutoMP heroZhaoHui faShiDanTi faShiQunTi'),
  ...disabled('daoShiQunTi daoShiShiDu autoMagicMo autoMagicMFang yanChiXianShi renWuJianZhuang'),
  ...disabled('guaiWuJianZhuang wuQiJianZhuang shouDongXFengPo shouDongBPXiao shouDongBLHYan shouDongLXHYu'),
  ...disabled('shouDongJGDYing shuangYaoGan update'),
  youXiYinLiang: 80,
  shiTuSuoFang: 100,
};

/**
 * How the client shows a currency in the bag window. `varName` is its name for the amount, `goldName` the caption. With
 * `topDsp` 1 the currency is also at the top of the main screen.
 */
const currencyDisplay = (id: number, varName: string, goldName: string, topDsp: number) => ({
  open: 1,
  id,
  x: 40,
  y: -20 * id,
  showUI: `public/gold${id}.png`,
  varName,
  goldName,
  topDsp,
});

/** The configuration of one server; `data` is null when the list has no such server. */
export function serverConfigResponse(
  sandbox: Pick<Sandbox, 'serverName' | 'ports' | 'portKey' | 'alternate'>,
  gameId: string | null,
) {
  const server = serverListResponse(sandbox).data.find(({ id }) => String(id) === gameId);
  if (!server) return { returnCode: 404, errorMessage: '没有这个区服', data: null };
  const data = {
    id: server.id,
    serverName: server.serverName,
    port: sandbox.ports.login,
    passWord: sandbox.portKey,
    funActivity: {
      helmet: 0,
      autoHook: 1,
      uiMode: 0,
      simScreen: 1,
      autoPick: 1,
      npcTxtSize: 14,
      appFontMarginSize: 1,
      h5FontMarginSize: 1,
      speed: 10,
      picUrl: '',
      jobMode: 1,
      collect: 1,
      voiceIP: '',
      voicePort: 0,
      pic: 0,
      quickRegister: 1,
      atkRange: 8,
      smooth: 1,
      virtual: 1,
      voice: 0,
      npcX: 0,
      npcY: 0,
      maxPackSize: MAX_SLOTS.bag,
      acty: {
        // In the order of the buttons' numbers. Ranking and shop have buttons of their own elsewhere.
        vip: 1,
        fuLi: 1,
        shangCheng: 0,
        huoDong: 1,
        shop: 0,
        rankList: 0,
        chongZhi: 1,
        newUser: 1,
        shouChong: 1,
        onLine: 1,
        ...disabled('custom1 custom2 custom3 custom4 custom5'),
      },
      fun: enabled('jiaoYi hangHui sheZhi baiTan zhaoMu qiMa hongBao haoYou zuDui'),
      gameConfig: playerDefaults,
    },
    h5DIYButtons: [
      { open: 1, color: GOLD_TEXT, id: 1, size: 16, x: -212, y: -212, cmd: '@整理包裹', name: '整理' },
      { open: 1, color: GOLD_TEXT, id: 2, size: 16, x: -114, y: -212, cmd: '@远程仓库', name: '仓库' },
      { open: 0, color: GOLD_TEXT, id: 3, size: 16, x: -16, y: -212, cmd: '@回收', name: '回收' },
    ],
    h5DIYGolds: [
      currencyDisplay(1, 'g_GameCionNum', '金币', 1),
      currencyDisplay(2, 'g_GameGoldNum', '元宝', 1),
      currencyDisplay(3, 'g_bindCionNum', '绑定金币', 0),
    ],
    // The alternate set of windows has its own buttons for these.
    h5NEWButtons: [
      { dsp: Number(!sandbox.alternate), picPath: 'GameScene/btn_shop.png', cmd: '@商城' },
      { dsp: Number(!sandbox.alternate), picPath: 'GameScene/btn_newhero.png', cmd: '@武将' },
      { dsp: Number(!sandbox.alternate), picPath: 'HeroTreasureWin/icon.png', cmd: '@寻宝' },
    ],
  };
  return { returnCode: 200, errorMessage: '', data };
}
