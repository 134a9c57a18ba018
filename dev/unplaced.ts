// Parts that no button of the game opens yet: the city, a strip of buttons and a drawer.

import { loadFont } from '../src/engine/text/font';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import { layout } from '../src/engine/tree/layout';
import { prefab, prefabs } from '../src/engine/tree/prefab';
import { installFeatures } from '../src/install';
import * as res from '../src/res/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { mainCity } from '../src/scene/alternate/city/main-city';
import { mainFunctionItem } from '../src/scene/alternate/main-function-item';
import { mainTopBtnItem } from '../src/scene/alternate/main-top-btn-item';
import * as ui from '../src/ui/index';
import { loadFilesContinuously, startApp } from './page';

class UnplacedScene extends Component {}
const scene = prefab(
  'UnplacedScene',
  layout({
    name: 'Canvas',
    size: [1136, 600],
    image: { image: 'LoginScene/login2.png', fixedSize: true },
    children: [
      { name: 'MainTopBtnItem', prefab: mainTopBtnItem, at: [520, 250] },
      { name: 'MainFunctionItem', prefab: mainFunctionItem, at: [520, -200] },
      { name: 'UIBox', size: [1136, 600], children: [{ name: 'MainCity', prefab: mainCity }] },
    ],
  }),
  UnplacedScene,
);

const fonts = `${resourcesMgr.httpUrl}fonts/`;
await Promise.all([loadFont('UiSans', `${fonts}ui.woff2`), loadFont('UiTitle', `${fonts}title.woff2`)]);
await startApp();
prefabs.add([scene]);
installFeatures([res, ui]);
loadFilesContinuously();
director.loadScene('UnplacedScene');
