import type { NodeSpec } from '../engine/tree/layout';

/** Path of a picture of the launch scene. */
export const skinPath = <const N extends string>(name: N) => `LoginScene/velmorian/${name}.png` as const;

/** Options that give parts of the UI kit the look of the launch scene. */
export const skinOptions = {
  button: { image: skinPath('btn_notice_1'), button: { pressed: skinPath('btn_notice_2') } },
  close: { image: skinPath('btn_close') },
  field: { image: { image: skinPath('bg_kx'), mode: 'sliced' } },
} as const;

/** Pictures that only the launch scene shows. */
const isLaunchPicture = (path: string | undefined): path is string => /^(LoginScene|RoleScene)\//.test(path ?? '');

/** Lists the pictures of a layout, so that they can be released with its view. Those of list rows stay loaded. */
export function collectLaunchPictures({ image, button, toggle, list, children = [] }: NodeSpec): string[] {
  const picturePaths = [
    typeof image === 'string' ? image : image?.image,
    ...Object.values(button ?? {}),
    toggle?.pressed,
    toggle?.hover,
  ];
  const childPictures = list ? [] : children.flatMap(collectLaunchPictures);
  return [...picturePaths.filter(isLaunchPicture), ...childPictures];
}
