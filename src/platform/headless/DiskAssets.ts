import { readFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { basename, join, relative } from 'node:path/posix'
import { readPlace } from '#platform/engine/assets/place'
import { during, withClockStopped } from '#platform/headless/activity'
import { pictureSize } from '#platform/headless/pictureSize'
import type { AssetPort, FilePort } from '#platform/ports'

async function download(url: string): Promise<Uint8Array> {
  const reply = await fetch(url)
  if (!reply.ok) throw new Error(`${url} answers with status ${reply.status}`)
  return new Uint8Array(await reply.arrayBuffer())
}

/** Reads the built bundles from their folder. Only pictures of players and announcements come from the web. */
export class DiskAssets implements AssetPort {
  /**
   * Makes files arrive in the order in which they were requested. Runs that must repeat exactly need this; with real
   * sockets it would leave no time for their answers.
   */
  inOrder = false

  constructor(
    private readonly folder: string,
    /** The files of a phone build. Its patches replace files of the bundles. */
    private readonly files: FilePort | null = null,
  ) {}

  /** A bundle on another host is read from the same folder. */
  address(bundle: string, file: string): string {
    return join(this.folder, basename(bundle), file)
  }

  async readBytes(url: string): Promise<Uint8Array> {
    return /^(?:https?|data):/.test(url) ? during(url, download(url)) : withClockStopped(this.read(url))
  }

  async readText(url: string): Promise<string> {
    return new TextDecoder().decode(await withClockStopped(this.read(url)))
  }

  async readImage(url: string): Promise<{ width: number; height: number; source: unknown }> {
    return { ...pictureSize(await this.readBytes(url), url), source: null }
  }

  private async read(url: string): Promise<Uint8Array> {
    const { file, start, end } = readPlace(url)
    return (await this.readFile(file)).subarray(start, end)
  }

  private async readFile(file: string): Promise<Uint8Array> {
    const name = `bundles/${relative(this.folder, file)}`
    for (const path of this.files?.getSearchPaths() ?? []) {
      const bytes = this.files?.readBytes(path + name)
      if (bytes) return bytes
    }
    return this.inOrder ? readFileSync(file) : readFile(file)
  }
}
