/** Fetches a file as bytes. On failure the promise is rejected without a reason. */
export async function sendHttp(url: string, method: string): Promise<Uint8Array> {
  const response = await fetch(url, { method }).catch(() => null);
  const bytes = response?.ok ? await response.arrayBuffer().catch(() => null) : null;
  if (!response || !bytes) {
    console.log('request fail');
    return Promise.reject();
  }
  console.log('xhr.status', response.status, bytes.byteLength);
  return new Uint8Array(bytes);
}
