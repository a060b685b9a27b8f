import type { AssetPort } from '#platform/ports'

/** The only files that change under their name; all others are named by their hash, or asked for with their version. */
const CHANGING = /\/(?:bundles|index)\.json$/

async function read(url: string): Promise<Response> {
  const reply = await fetch(url, { cache: CHANGING.test(url) ? 'no-cache' : 'default' })
  if (!reply.ok) throw new Error(`${url} answers with status ${reply.status}`)
  return reply
}

/** The bundles lie beside the page. */
export class FetchAssets implements AssetPort {
  address(bundle: string, file: string, version?: string): string {
    const folder = bundle.includes('/') ? bundle : `bundles/${bundle}`
    const url = new URL(`${folder.replace(/\/$/, '')}/${file}`, document.baseURI)
    if (version) url.searchParams.set('v', version)
    return url.href
  }

  async readBytes(url: string): Promise<Uint8Array> {
    return new Uint8Array(await (await read(url)).arrayBuffer())
  }

  async readText(url: string): Promise<string> {
    return (await read(url)).text()
  }

  /** Decoded beside the main thread. */
  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    const source = await createImageBitmap(await (await read(url)).blob())
    return { width: source.width, height: source.height, source }
  }
}
