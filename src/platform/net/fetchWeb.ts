import type { WebReply, WebRequest } from '#platform/ports'

/** Makes a web request with `fetch`, in browsers and in Node. */
export async function fetchReply(options: WebRequest, signal: AbortSignal): Promise<WebReply> {
  try {
    // biome-ignore lint/style/noRestrictedGlobals: this is the adapter itself, the same in browsers and in Node
    const response = await fetch(options.url, { method: options.method ?? 'GET', body: options.body as BodyInit | undefined, signal })
    const { arrived } = options
    const bytes = arrived && response.ok && response.body ? await readBody(response.body, arrived) : new Uint8Array(await response.arrayBuffer())
    const text = options.binary ? '' : new TextDecoder().decode(bytes)
    return { status: response.status, ok: response.status >= 200 && response.status < 400, text, bytes, failure: '' }
  } catch {
    return { status: 0, ok: false, text: '', bytes: new Uint8Array(), failure: 'network' }
  }
}

/** `arrived`: gets the number of bytes received so far, with each part. */
export async function readBody(body: ReadableStream<Uint8Array>, arrived: (count: number) => void): Promise<Uint8Array> {
  const reader = body.getReader()
  const parts: Uint8Array[] = []
  let count = 0
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value)
    count += part.value.length
    arrived(count)
  }
  const bytes = new Uint8Array(count)
  let at = 0
  for (const part of parts) {
    bytes.set(part, at)
    at += part.length
  }
  return bytes
}
