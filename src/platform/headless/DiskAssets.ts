import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { during } from '#platform/headless/activity'
import { pictureSize } from '#platform/headless/pictureSize'
import type { AssetPort } from '#platform/ports'

async function download(url: string): Promise<Uint8Array> {
  const reply = await fetch(url)
  if (!reply.ok) throw new Error(`${url} answers with status ${reply.status}`)
  return new Uint8Array(await reply.arrayBuffer())
}

/** Reads the built bundles from their folder; only pictures of players and announcements come from the web. */
export class DiskAssets implements AssetPort {
  constructor(private readonly _folder: string) {}

  /** A bundle that is asked for by an address is the same one here. */
  address(bundle: string, file: string): string {
    return join(this._folder, basename(bundle), file)
  }

  async readBytes(url: string): Promise<Uint8Array> {
    return during(url, /^(?:https?|data):/.test(url) ? download(url) : readFile(url))
  }

  async readText(url: string): Promise<string> {
    return during(url, readFile(url, 'utf8'))
  }

  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    return { ...pictureSize(await this.readBytes(url), url), source: null }
  }
}
