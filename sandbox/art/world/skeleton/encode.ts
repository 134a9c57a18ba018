import './navigator';
import { type ArmatureData, ObjectDataParser, type TimelineData } from 'pixi-dragonbones-runtime';

interface KeyFrame {
  /** Frames until the next one. */
  duration: number;
  tweenEasing?: number;
}

/** The parts of a skeleton description that are used here. */
export interface SkeletonSource {
  frameRate: number;
  name: string;
  version: string;
  compatibleVersion: string;
  armature: readonly {
    type: 'Armature';
    frameRate: number;
    name: string;
    aabb: { x: number; y: number; width: number; height: number };
    bone: readonly { name: string; parent?: string; transform?: { x: number; y: number } }[];
    slot: readonly { name: string; parent: string; blendMode?: 'add' }[];
    skin: readonly {
      slot: readonly {
        name: string;
        display: readonly { name: string; transform?: { x: number; y: number; scX?: number; scY?: number } }[];
      }[];
    }[];
    animation: readonly {
      name: string;
      duration: number;
      playTimes: number;
      bone: readonly {
        name: string;
        rotateFrame?: readonly (KeyFrame & { rotate?: number })[];
        translateFrame?: readonly (KeyFrame & { x?: number; y?: number })[];
        scaleFrame?: readonly (KeyFrame & { x?: number; y?: number })[];
      }[];
    }[];
    defaultActions: readonly { gotoAndPlay: string }[];
  }[];
}

/** Each part of the file begins at a multiple of four bytes, so that the client can read its numbers in place. */
const roundUpToFour = (length: number) => Math.ceil(length / 4) * 4;

const padToFourBytes = (bytes: Uint8Array, filling = 0) => {
  const padded = new Uint8Array(roundUpToFour(bytes.length)).fill(filling);
  padded.set(bytes);
  return padded;
};

/** Type and offset of each timeline, one after the other, by the name of its bone or slot. */
const listTimelines = (timelinesByName: Record<string, TimelineData[]>) =>
  Object.fromEntries(
    Object.entries(timelinesByName).map(([name, timelines]) => [
      name,
      timelines.flatMap(({ type, offset }) => [type, offset]),
    ]),
  );

/** The parts of an armature that the header describes by offsets into the number tables. */
const describeByOffsets = (armature: ArmatureData, skins: SkeletonSource['armature'][number]['skin']) => ({
  // Meshes are in the number tables; the header only has their offsets.
  skin: skins.map((skin) => ({
    slot: skin.slot.map(({ name, display }) => ({
      name,
      display: display.map((picture) => ({
        ...picture,
        offset: armature.getMesh('default', name, picture.name)?.geometry?.offset,
      })),
    })),
  })),
  actions: armature.actions.map(({ type, name }) => ({ type, name })),
  animation: Object.values(armature.animations).map((animation) => ({
    name: animation.name,
    duration: animation.frameCount,
    playTimes: animation.playTimes,
    offset: [animation.frameIntOffset, animation.frameFloatOffset, animation.frameOffset],
    bone: listTimelines(animation.boneTimelines),
    slot: listTimelines(animation.slotTimelines),
  })),
});

/** The file begins with the mark of the format, four unused bytes, and the length of the header. */
const FORMAT_MARK = 'DBDT';
const HEADER_LENGTH_OFFSET = 8;
const PREFIX_BYTES = 12;
const SPACE_CHAR_CODE = 32;

/** Binary form of a skeleton: a header with the structure, then the number tables, which the client reads in place. */
export const encodeSkeleton = (source: SkeletonSource): Uint8Array => {
  // The parser changes what it is given.
  const data = new ObjectDataParser().parseDragonBonesData(structuredClone(source), 1);
  if (!data) throw new Error(`The skeleton ${source.name} cannot be read`);
  const tables = [
    data.intArray,
    data.floatArray,
    data.frameIntArray,
    data.frameFloatArray,
    data.frameArray,
    data.timelineArray,
    data.colorArray,
  ].map((table) => {
    if (!ArrayBuffer.isView(table)) throw new Error(`The skeleton ${source.name} has no number tables`);
    return new Uint8Array(table.buffer, table.byteOffset, table.byteLength);
  });
  // Offset and length of each table, one after the other.
  const offset: number[] = [];
  let end = 0;
  for (const table of tables) {
    offset.push(end, table.length);
    end += roundUpToFour(table.length);
  }
  const armature = source.armature.map((entry) => {
    const parsed = data.getArmature(entry.name);
    if (!parsed) throw new Error(`The skeleton ${source.name} lacks ${entry.name}`);
    return { ...entry, ...describeByOffsets(parsed, entry.skin) };
  });
  const header = padToFourBytes(
    new TextEncoder().encode(JSON.stringify({ ...source, offset, armature })),
    SPACE_CHAR_CODE,
  );
  const prefix = new Uint8Array(PREFIX_BYTES);
  prefix.set(new TextEncoder().encode(FORMAT_MARK));
  new DataView(prefix.buffer).setUint32(HEADER_LENGTH_OFFSET, header.length, true);
  return Buffer.concat([prefix, header, ...tables.map((table) => padToFourBytes(table))]);
};
