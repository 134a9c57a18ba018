/**
 * A value out of JSON that has all that a sample has. Of a list every entry must be like the sample's first one; numbers
 * may be written as texts. Anything else throws. Without a sample every value will do.
 */
export function like<T>(value: unknown, sample: T): T {
  return alike(value, sample) as T;
}

function alike(value: unknown, sample: unknown): unknown {
  if (sample === undefined) return value;
  if (Array.isArray(sample)) {
    if (!Array.isArray(value)) throw new TypeError('no list');
    return sample.length ? value.map((entry) => alike(entry, sample[0])) : value;
  }
  if (typeof sample === 'object' && sample !== null) {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) throw new TypeError('no object');
    const fields = Object.entries(sample).map(([name, part]) => [name, alike(Reflect.get(value, name), part)]);
    return { ...value, ...Object.fromEntries(fields) };
  }
  const isPlain = ['string', 'number', 'boolean'].includes(typeof value);
  if (typeof sample === 'string' && isPlain) return String(value);
  if (typeof sample !== 'number' || !isPlain || value === '' || !Number.isFinite(Number(value)))
    throw new TypeError(`${value} in place of ${sample}`);
  return Number(value);
}
