import type { ScalarField, Shape } from './shape';

/** Distance between the points of the grid, in units of the model. */
const CELL_SIZE = 1.6;
/** Distances are cut off here: a shape farther away changes neither light nor shadow. */
const MAX_DISTANCE = 9;

/**
 * The distance from any point to the nearest shape. It is read thousands of times, so it is computed once for the
 * points of a grid, and interpolated between them.
 */
export const createDistanceGrid = (shapes: readonly Shape[]): ScalarField => {
  const min = [0, 1, 2].map(
    (axis) => Math.min(...shapes.map((shape) => (shape.center[axis] ?? 0) - shape.boundingRadius)) - CELL_SIZE * 2,
  );
  const max = [0, 1, 2].map(
    (axis) => Math.max(...shapes.map((shape) => (shape.center[axis] ?? 0) + shape.boundingRadius)) + CELL_SIZE * 2,
  );
  const toGrid = (coordinate: number, axis: number) => (coordinate - (min[axis] ?? 0)) / CELL_SIZE;
  const [minX = 0, minY = 0, minZ = 0] = min;
  const counts = max.map((coordinate, axis) => Math.ceil(toGrid(coordinate, axis)) + 1);
  const [countX = 1, countY = 1, countZ = 1] = counts;
  const distances = new Float32Array(countX * countY * countZ).fill(MAX_DISTANCE);
  for (const { center, boundingRadius, signedDistance } of shapes) {
    const start = center.map((coordinate, axis) =>
      Math.max(0, Math.floor(toGrid(coordinate - boundingRadius - MAX_DISTANCE, axis))),
    );
    const end = center.map((coordinate, axis) =>
      Math.min(counts[axis] ?? 0, Math.ceil(toGrid(coordinate + boundingRadius + MAX_DISTANCE, axis)) + 1),
    );
    for (let k = start[2] ?? 0; k < (end[2] ?? 0); k++)
      for (let j = start[1] ?? 0; j < (end[1] ?? 0); j++)
        for (let i = start[0] ?? 0; i < (end[0] ?? 0); i++) {
          const x = minX + i * CELL_SIZE;
          const y = minY + j * CELL_SIZE;
          const z = minZ + k * CELL_SIZE;
          const index = (k * countY + j) * countX + i;
          const nearestDistance = distances[index] as number;
          // Farther from the centre than this, the shape can't be nearer than the nearest so far.
          const limit = boundingRadius + nearestDistance;
          if ((x - center[0]) ** 2 + (y - center[1]) ** 2 + (z - center[2]) ** 2 > limit * limit) continue;
          const distance = signedDistance(x, y, z);
          if (distance < nearestDistance) distances[index] = distance;
        }
  }
  return (x, y, z) => {
    const gridX = toGrid(x, 0);
    const gridY = toGrid(y, 1);
    const gridZ = toGrid(z, 2);
    const i = Math.floor(gridX);
    const j = Math.floor(gridY);
    const k = Math.floor(gridZ);
    const isInGrid = i >= 0 && j >= 0 && k >= 0 && i < countX - 1 && j < countY - 1 && k < countZ - 1;
    if (!isInGrid) return MAX_DISTANCE;
    const interpolateInLayer = (index: number) =>
      lerp(
        lerp(distances[index], distances[index + 1], gridX - i),
        lerp(distances[index + countX], distances[index + countX + 1], gridX - i),
        gridY - j,
      );
    const index = (k * countY + j) * countX + i;
    return lerp(interpolateInLayer(index), interpolateInLayer(index + countX * countY), gridZ - k);
  };
};

const lerp = (a = 0, b = 0, t: number) => a + (b - a) * t;
