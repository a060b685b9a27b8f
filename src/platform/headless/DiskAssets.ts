import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { during } from '#platform/headless/activity'
import { pictureSize } from '#platform/headless/pictureSize'
import type { AssetPort } from '#platform/ports'

/** Reads the built bundles from their folder. */
export class DiskAssets implements AssetPort {
  constructor(private readonly _folder: string) {}

  address(bundle: string, file: string): string {
    return join(this._folder, bundle, file)
  }

  async readBytes(url: string): Promise<Uint8Array> {
    const data = await during(url, readFile(url))
    return new Uint8Array(data.buffer, data.byteOffset, data.byteLength)
  }

  async readText(url: string): Promise<string> {
    return during(url, readFile(url, 'utf8'))
  }

  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    return { ...pictureSize(await this.readBytes(url), url), source: null }
  }
}
