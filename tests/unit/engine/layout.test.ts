import { expect, test } from 'vitest';
import { Component } from '../../../src/engine/tree/component';
import { buildLayout, layout, type NodeSpec } from '../../../src/engine/tree/layout';
import type { Node } from '../../../src/engine/tree/node';
import { prefab } from '../../../src/engine/tree/prefab';

class Door extends Component {
  declare readonly handle: Node;
  open() {}
}

test('a layout that names a missing method or property neither compiles nor builds', () => {
  const misspeltInVariant = layout({ name: 'a', alternate: { onClick: 'opne' } });
  const misspeltInChild = layout({ name: 'b', children: [{ name: 'c', children: [{ name: 'd', onClick: 'opne' }] }] });
  const widened = layout({ name: 'e', children: [{ name: 'f', onClick: 'open' } as NodeSpec] });
  const unknownBinding = layout({ name: 'g', bind: 'latch' });
  // @ts-expect-error no such method, in the alternate set
  prefab('a', misspeltInVariant, Door);
  // @ts-expect-error no such method, deep inside
  const wrong = prefab('b', misspeltInChild, Door);
  // @ts-expect-error the type `NodeSpec` has lost the method's name
  prefab('e', widened, Door);
  // @ts-expect-error no such member
  prefab('g', unknownBinding, Door);
  expect(() => wrong.instantiate()).toThrow('Door has no method opne');
});

test('a prefab inside a layout is placed there, and its component is bound to the outer one', () => {
  const door = prefab('door', layout({ name: 'door', children: [{ name: 'handle', bind: 'handle' }] }), Door);
  class House extends Component {
    declare readonly entry: Door;
  }
  const plan = layout({ name: 'house', children: [{ name: 'front', prefab: door, at: [3, 4], bind: 'entry' }] });
  const house = prefab('house', plan, House).instantiate();
  const entry = house.getComponent(House)?.entry;
  expect([entry?.node, entry?.node.x, entry?.handle.name]).toEqual([house.child('front'), 3, 'handle']);
  expect(() => buildLayout({ name: 'x', onClick: 'ring' }, new Door())).toThrow('ring');
});

test('a layer that is wider than a narrow screen is scaled down, and still covers the screen', () => {
  const screen = buildLayout(
    {
      name: 'screen',
      size: [800, 600],
      children: [{ name: 'windows', edge: { left: 0, right: 0, top: 0, bottom: 0, minParentWidth: 1000 } }],
    },
    {},
  );
  const windows = screen.child('windows');
  const view = () => [windows?.scale, windows?.width, windows?.height];
  expect(view()).toEqual([0.8, 1000, 750]);
  screen.setSize(1200, 600);
  expect(view()).toEqual([1, 1200, 600]);
});

test('a full-screen picture is enlarged on a wide screen, and keeps its size on a narrow one', () => {
  const picture = { name: 'picture', size: [1136, 600], edge: { maxParentWidth: 1136 } } as const;
  const screen = buildLayout({ name: 'screen', size: [800, 600], children: [picture] }, {});
  expect(screen.child('picture')?.scale).toBe(1);
  screen.setSize(1704, 600);
  expect(screen.child('picture')?.scale).toBe(1.5);
});

test('a node ignores a position, size or scale that is not a finite number', () => {
  const frame = { name: 'frame', edge: { left: 0, right: 0, top: 0, bottom: 0 } } as const;
  const box = buildLayout({ name: 'box', at: [1, 2], size: [30, 40], children: [frame] }, {});
  box.setSize(Number.NaN, 5);
  box.setPosition(3, Infinity);
  box.scale = Number.NaN;
  expect([box.x, box.y, box.width, box.height, box.scale, box.child('frame')?.width]).toEqual([1, 2, 30, 40, 1, 30]);
});
