import type { NodeSpec } from '../engine/tree/layout';

/** A picture of the launch scene. */
export const skin = <const N extends string>(name: N) => `LoginScene/velmorian/${name}.png` as const;

/** Pictures for parts of the UI kit in the launch scene. */
export const skins = {
  button: { image: skin('btn_notice_1'), button: { pressed: skin('btn_notice_2') } },
  close: { image: skin('btn_close') },
  field: { image: { image: skin('bg_kx'), mode: 'sliced' } },
} as const;

/** Pictures that only the launch scene shows. */
const isOwn = (path: string | undefined): path is string => /^(LoginScene|RoleScene)\//.test(path ?? '');

/** The pictures of a view, to be released with it. Those of list rows stay. */
export function skinPictures({ image, button, toggle, list, children = [] }: NodeSpec): string[] {
  const own = [
    typeof image === 'string' ? image : image?.image,
    ...Object.values(button ?? {}),
    toggle?.pressed,
    toggle?.hover,
  ];
  const ofChildren = list ? [] : children.flatMap(skinPictures);
  return [...own.filter(isOwn), ...ofChildren];
}
