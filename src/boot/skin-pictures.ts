import type { NodeSpec } from '../engine/layout';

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
  return [...own.filter(isOwn), ...(list ? [] : children.flatMap(skinPictures))];
}
