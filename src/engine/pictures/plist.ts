export type PlistValue = string | number | boolean | readonly PlistValue[] | PlistDict;
export interface PlistDict {
  readonly [key: string]: PlistValue;
}

const ENTITIES = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

const withoutEntities = (text: string) =>
  text.replace(/&(\w+);/g, (whole, name: string) => ENTITIES.get(name) ?? whole);

interface Tag {
  name: string;
  closing: boolean;
  empty: boolean;
  /** Text between the tag before and this one. */
  text: string;
}

/** Comments and declarations are passed over. */
function* tags(source: string): Generator<Tag, undefined> {
  let text = '';
  let at = 0;
  for (;;) {
    const start = source.indexOf('<', at);
    if (start < 0) return;
    const mark = source.startsWith('<!--', start) ? '-->' : '>';
    const end = source.indexOf(mark, start);
    if (end < 0) return;
    text += source.slice(at, start);
    at = end + mark.length;
    const [, slash, name] = /^<(\/?)(\w+)/.exec(source.slice(start, end)) ?? [];
    if (!name) continue;
    yield { name, closing: slash === '/', empty: source[end - 1] === '/', text };
    text = '';
  }
}

/** Reads a property list whose root is a dictionary; throws when it is none. */
export function readPlist(source: string): PlistDict {
  const all = tags(source);
  const next = (): Tag => {
    const { value } = all.next();
    if (!value) throw new Error('the property list ends too early');
    return value;
  };
  const textOf = (tag: Tag) => {
    if (tag.empty) return '';
    const end = next();
    if (!end.closing || end.name !== tag.name) throw new Error(`<${tag.name}> holds <${end.name}>`);
    return withoutEntities(end.text);
  };
  const readDict = (tag: Tag): PlistDict => {
    // Keys come from outside: without a prototype none of them means anything special.
    const dict: { [key: string]: PlistValue } = Object.create(null);
    if (tag.empty) return dict;
    for (let key = next(); !key.closing; key = next()) {
      if (key.name !== 'key') throw new Error(`<${key.name}> where a key belongs`);
      const name = textOf(key);
      dict[name] = read(next());
    }
    return dict;
  };
  const read = (tag: Tag): PlistValue => {
    switch (tag.name) {
      case 'dict':
        return readDict(tag);
      case 'array': {
        const list: PlistValue[] = [];
        if (tag.empty) return list;
        for (let item = next(); !item.closing; item = next()) list.push(read(item));
        return list;
      }
      case 'true':
      case 'false':
        textOf(tag);
        return tag.name === 'true';
      case 'integer':
      case 'real':
        return Number(textOf(tag));
      case 'string':
      case 'date':
      case 'data':
        return textOf(tag);
      default:
        throw new Error(`<${tag.name}> in a property list`);
    }
  };
  if (next().name !== 'plist') throw new Error('no property list');
  const root = next();
  if (root.name !== 'dict') throw new Error('the property list holds no dictionary');
  return readDict(root);
}
