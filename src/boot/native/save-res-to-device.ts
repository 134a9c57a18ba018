/** Fetches a file as bytes. On failure the promise is rejected without a reason. */
export async function sendHttp(url: string, method: string): Promise<Uint8Array> {
  const answer = await fetch(url, { method }).catch(() => null);
  const bytes = answer?.ok ? await answer.arrayBuffer().catch(() => null) : null;
  if (!answer || !bytes) {
    console.log('request fail');
    return Promise.reject();
  }
  console.log('xhr.status', answer.status, bytes.byteLength);
  return new Uint8Array(bytes);
}
