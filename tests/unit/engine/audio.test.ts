import { expect, test, vi } from 'vitest';
import { input } from '../../../src/engine/controls/input';
import { AudioSource } from '../../../src/engine/device/audio';
import { Node } from '../../../src/engine/tree/node';
import { stage, useStage } from '../stage';

useStage();

test('sounds that were started during a phone call are not played after it', () => {
  const start = vi.fn();
  const audioNode = { gain: {}, connect: () => audioNode, start };
  const context = {
    state: 'interrupted',
    resume: async () => {},
    createBufferSource: () => audioNode,
    createGain: () => audioNode,
  };
  class FakeBuffer {
    duration = 1;
  }
  vi.stubGlobal('AudioBuffer', FakeBuffer);
  vi.stubGlobal('AudioContext', function AudioContext() {
    return context;
  });
  const source = stage.canvas.addChild(new Node('sounds')).addComponent(AudioSource);
  input.emit('gesture');
  source.playOnce(new FakeBuffer());
  expect(start).not.toHaveBeenCalled();
  context.state = 'running';
  source.playOnce(new FakeBuffer());
  expect(start).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});
