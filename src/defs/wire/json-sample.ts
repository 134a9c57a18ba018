/**
 * Checks that a value from JSON has all fields of the sample. Every entry of a list must be like the sample's first
 * one. Where the sample has a text or a number, the value is converted to that. A value that is missing or can't be
 * converted throws. Without a sample every value is accepted.
 */
export function convertToSample<T>(value: unknown, sample: T): T {
  return convertValue(value, sample) as T;
}

/** Converts a value from JSON, part by part, to the types of a sample. Throws where that is impossible. */
function convertValue(value: unknown, sample: unknown): unknown {
  if (sample === undefined) return value;
  if (Array.isArray(sample)) {
    if (!Array.isArray(value)) throw new TypeError('no list');
    return sample.length ? value.map((entry) => convertValue(entry, sample[0])) : value;
  }
  if (typeof sample === 'object' && sample !== null) {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) throw new TypeError('no object');
    const fields = Object.entries(sample).map(([name, part]) => [name, convertValue(Reflect.get(value, name), part)]);
    return { ...value, ...Object.fromEntries(fields) };
  }
  const isPrimitive = ['string', 'number', 'boolean'].includes(typeof value);
  const isNumeric = isPrimitive && value !== '' && Number.isFinite(Number(value));
  if (typeof sample === 'string' && isPrimitive) return String(value);
  if (typeof sample === 'number' && isNumeric) return Number(value);
  throw new TypeError(`${value} in place of ${sample}`);
}
