import { Config } from '../../defs/config';
import { showRestartNotice } from '../../net/host';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { worldView } from '../../res/world-view';
import { type ConfigFile, type ConfigFileTargets, configFiles, SERVER_CONFIG_PATH } from '../config-files/config-files';
import { checkResUpdate, readResourcePaths } from '../native/check-res-update';
import { platform } from '../native/platform';
import { preloadLists } from '../preload-list.data';
import { fetchArchive } from './archive';
import { prefetchFiles } from './fetch-all';

/** The launch scene as the preloader knows it. */
export interface PreloadScreen extends ConfigFileTargets {
  /** False once another scene has taken its place. */
  readonly isValid: boolean;
  handleProgress(stage: string, ratio: number): void;
  openLoginNotice(): void;
  loadResFinish(): void;
}

type Stage = (screen: PreloadScreen, next: () => void) => void;

/** Name of the first stage on the loading bar. */
export const CONFIG_STAGE = '加载配置文件';

/** Configuration files that could not be loaded. */
let missingFiles: ConfigFile[] = [];

/** Applies a loaded file. `value` is false if it could not be loaded. */
function applyFile(file: ConfigFile, value: unknown) {
  if (value === false) missingFiles.push(file);
  try {
    if (value) file.apply(value);
  } catch (error) {
    console.error(`${file.path} is skipped`, error);
  }
}

/** Loads all configuration files at once. They arrive in any order. */
const handlePreLoadConfig: Stage = (screen, next) => {
  const files = configFiles(screen);
  missingFiles = [];
  let settledCount = 0;
  for (const file of files)
    resourcesMgr.handleLoad(file.path, (value) => {
      if (!screen.isValid) return;
      settledCount += 1;
      if (!value && file.path === SERVER_CONFIG_PATH) {
        showRestartNotice('网络中断，请点击【确定】重新连接游戏');
        return;
      }
      applyFile(file, value);
      screen.handleProgress(CONFIG_STAGE, settledCount / files.length);
      if (settledCount < files.length) return;
      screen.openLoginNotice();
      next();
    });
};

/** Fetches a list of files and shows the progress on the loading bar. */
function loadProgress(
  screen: PreloadScreen,
  { paths, folder = '', label }: { paths: readonly string[]; folder?: string; label: string },
  next: () => void,
) {
  if (paths.length === 0) return next();
  prefetchFiles(paths, folder, (ratio) => {
    if (!screen.isValid) return;
    screen.handleProgress(label, ratio);
    if (ratio === 1) next();
  });
}

const UI_LABEL = '加载UI资源';

/** Fetches the pictures of the interface, in an archive if the server has one. */
const handlePreLoadResources: Stage = (screen, next) => {
  const showProgress = (ratio: number) => {
    if (screen.isValid) screen.handleProgress(UI_LABEL, ratio);
  };
  fetchArchive(showProgress, () => {
    if (!screen.isValid) return;
    const paths = Object.values(preloadLists).flat();
    loadProgress(screen, { paths, folder: 'resources/', label: UI_LABEL }, next);
    // These pictures are shown after the connection is lost, so they must be loaded before.
    resourcesMgr.resLoad([...preloadLists.disconnectionRes], (frames) =>
      console.log(`断线重连动画预渲染:${frames ? '成功' : '失败'}`),
    );
  });
};

/** Fetches further files, which a list on the resource server names. */
const dataJsonDownload: Stage = (screen, next) =>
  resourcesMgr.handleLoad('resPathList.json', (value) => {
    if (!screen.isValid) return;
    let paths: string[] = [];
    try {
      if (value) paths = readResourcePaths(value);
    } catch {
      // Nothing more to fetch ahead.
    }
    loadProgress(screen, { paths, label: '加载自定义资源' }, next);
  });

/** Fetches what the start needs, stage by stage. */
export const resPreloadMgr = {
  handlePreLoad(screen: PreloadScreen) {
    const stages: Stage[] = [];
    if (platform.native) stages.push((_screen, next) => checkResUpdate(next));
    stages.push(handlePreLoadConfig);
    // Inside the host application "quorl", the pictures of the interface are fetched only when they are shown.
    if (!Config.quorlAPP) stages.push(handlePreLoadResources);
    stages.push(dataJsonDownload);
    const runStage = (index: number) => {
      if (!screen.isValid) return;
      const stage = stages[index];
      if (stage) stage(screen, () => runStage(index + 1));
      else screen.loadResFinish();
    };
    runStage(0);
  },

  /** Loads missing configuration files again after a login. Actors that are already in view are then drawn anew. */
  retryMissingFiles() {
    for (const file of missingFiles.splice(0))
      resourcesMgr.handleLoad(file.path, (value) => {
        applyFile(file, value);
        if (value) worldView.dressActors();
      });
  },
};
