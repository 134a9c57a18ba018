export type PlistValue = string | number | boolean | readonly PlistValue[] | PlistDict;
export interface PlistDict {
  readonly [key: string]: PlistValue;
}

const XML_ENTITIES = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

const decodeEntities = (text: string) =>
  text.replace(/&(\w+);/g, (entity, name: string) => XML_ENTITIES.get(name) ?? entity);

interface XmlTag {
  name: string;
  isClosing: boolean;
  /** Whether it closes itself, as in `<dict/>`. */
  isEmpty: boolean;
  /** Text between the tag before and this one. */
  text: string;
}

/** Yields the tags of an XML text one after another, without comments and declarations. */
function* readTags(source: string): Generator<XmlTag, undefined> {
  let text = '';
  let position = 0;
  for (;;) {
    const start = source.indexOf('<', position);
    if (start < 0) return;
    const terminator = source.startsWith('<!--', start) ? '-->' : '>';
    const end = source.indexOf(terminator, start);
    if (end < 0) return;
    text += source.slice(position, start);
    position = end + terminator.length;
    const [, slash, name] = /^<(\/?)(\w+)/.exec(source.slice(start, end)) ?? [];
    if (!name) continue;
    yield { name, isClosing: slash === '/', isEmpty: source[end - 1] === '/', text };
    text = '';
  }
}

/** Reads a property list whose root is a dictionary; throws when it is none. */
export function readPlist(source: string): PlistDict {
  const tags = readTags(source);
  const nextTag = (): XmlTag => {
    const { value } = tags.next();
    if (!value) throw new Error('the property list ends too early');
    return value;
  };
  const readText = (tag: XmlTag) => {
    if (tag.isEmpty) return '';
    const closingTag = nextTag();
    if (!closingTag.isClosing || closingTag.name !== tag.name)
      throw new Error(`<${tag.name}> holds <${closingTag.name}>`);
    return decodeEntities(closingTag.text);
  };
  const readDict = (tag: XmlTag): PlistDict => {
    // Keys come from outside: without a prototype none of them means anything special.
    const dict: { [key: string]: PlistValue } = Object.create(null);
    if (tag.isEmpty) return dict;
    for (let keyTag = nextTag(); !keyTag.isClosing; keyTag = nextTag()) {
      if (keyTag.name !== 'key') throw new Error(`<${keyTag.name}> where a key belongs`);
      const key = readText(keyTag);
      dict[key] = readValue(nextTag());
    }
    return dict;
  };
  const readValue = (tag: XmlTag): PlistValue => {
    switch (tag.name) {
      case 'dict':
        return readDict(tag);
      case 'array': {
        const items: PlistValue[] = [];
        if (tag.isEmpty) return items;
        for (let itemTag = nextTag(); !itemTag.isClosing; itemTag = nextTag()) items.push(readValue(itemTag));
        return items;
      }
      case 'true':
      case 'false':
        readText(tag);
        return tag.name === 'true';
      case 'integer':
      case 'real':
        return Number(readText(tag));
      case 'string':
      case 'date':
      case 'data':
        return readText(tag);
      default:
        throw new Error(`<${tag.name}> in a property list`);
    }
  };
  if (nextTag().name !== 'plist') throw new Error('no property list');
  const root = nextTag();
  if (root.name !== 'dict') throw new Error('the property list holds no dictionary');
  return readDict(root);
}
