import type { WebReply, WebRequest } from '#platform/ports'

/** The web port on the runtime's own `fetch`, which browsers and Node share. */
export async function fetchReply(options: WebRequest, signal: AbortSignal): Promise<WebReply> {
  try {
    // biome-ignore lint/style/noRestrictedGlobals: this is the adapter itself, the same in browsers and in Node
    const response = await fetch(options.url, { method: options.method ?? 'GET', body: options.body as BodyInit | undefined, signal })
    const bytes = new Uint8Array(await response.arrayBuffer())
    const text = options.binary ? '' : new TextDecoder().decode(bytes)
    return { status: response.status, ok: response.status >= 200 && response.status < 400, text, bytes, failure: '' }
  } catch {
    return { status: 0, ok: false, text: '', bytes: new Uint8Array(), failure: 'network' }
  }
}
