import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { guard } from '#platform/engine/current'
import { wallNow } from '#platform/engine/time'
import { web } from '#platform/net/web'
import { openZip } from '#platform/net/zip'
import type { TableSource } from '#tables/BaseConfig'
import { ConfigInit } from '#tables/ConfigInit'
import { tableHooks } from '#tables/tableHooks'

type Done = (() => void) | null
/** From 0 to 1. */
type Progress = ((done: number) => void) | null
/** The tables cannot be had at all; `retry` begins again. */
type Failed = (error: Error, retry: () => void) => void

interface Source {
  /** File name, address or path of the table. */
  path: string
  read(): Promise<TableSource>
}

const BUNDLE = 'config'
/** All tables of the start in one archive. */
const ARCHIVE = 'login'
/** Bytes before the archive that say nothing to the client. */
const PREFIX = 12

/** Hands tables to their readers: all of them at the start, a module's own before it opens. Decodes nothing. */
export class DataConfigMgr {
  /** Tables that have been handed over: none is loaded twice. */
  static readonly configInitMark: Record<string, boolean> = {}

  /** From the packed archive, or from a table server. A table that its reader refuses is reported, and the others go on. */
  static async init(onComplete: Done, onProgress: Progress = null, remote = '', onFailed?: Failed): Promise<void> {
    try {
      const sources = remote ? await loadRemotePack(remote) : await openArchive()
      await handOver(sources, onProgress)
    } catch (error) {
      report(error)
      const retry = () => void DataConfigMgr.init(onComplete, onProgress, remote, onFailed)
      if (onFailed) guard(onFailed, null, error as Error, retry)
      return
    }
    if (onComplete) guard(onComplete)
  }

  /** Loads those tables that aren't there yet. Calls `onComplete` even when some fail. */
  static async loadConfig(names: string | readonly string[], onComplete: Done = null, onProgress: Progress = null, remote = ''): Promise<void> {
    const missing = [names].flat().filter((name) => !DataConfigMgr.configInitMark[DataConfigMgr.getConfigParserKey(name)])
    const sources = missing.map((name) => (remote ? remoteTable(remote, name) : bundledTable(name)))
    await handOver(sources, onProgress)
    if (onComplete) guard(onComplete)
  }

  /** Throws when the reader refuses the table. Tables without reader are passed over. */
  static initConfigModel(parserKey: string, source: TableSource): void {
    ConfigInit.inst.getParser(parserKey)?.(source)
    DataConfigMgr.configInitMark[parserKey] = true
  }

  /** The table's name: its file without folder and ending. */
  static getConfigParserKey(path: string): string {
    const file = path.slice(path.lastIndexOf('/') + 1)
    const dot = file.lastIndexOf('.')
    return dot < 0 ? file : file.slice(0, dot)
  }
}

/** Hands the tables over in whatever order they arrive. */
async function handOver(sources: readonly Source[], onProgress: Progress): Promise<void> {
  let done = 0
  const take = async ({ path, read }: Source) => {
    try {
      DataConfigMgr.initConfigModel(DataConfigMgr.getConfigParserKey(path), await read())
    } catch (error) {
      report(error, `table ${path}: `)
    }
    done++
    if (onProgress) guard(onProgress, null, done / sources.length)
  }
  await Promise.all(sources.map(take))
}

async function openArchive(): Promise<Source[]> {
  const archive = await loadBytes(ARCHIVE)
  try {
    const entries = await openZip(archive.bytes.subarray(PREFIX))
    const tables = entries.filter((entry) => !entry.isFolder)
    if (tables.length === 0) throw new Error('the archive of the tables is empty')
    return tables.map(({ name, read }) => ({ path: name, read }))
  } finally {
    // The archive's entries are read from bytes that are in memory already; another try loads the file again.
    assets.release(archive)
  }
}

/** Loads the list of a table server; the tables themselves are fetched when they are read. */
async function loadRemotePack(remote: string): Promise<Source[]> {
  const url = `${remote}/pack.txt`
  const list = await web.getText(`${url}?v=${wallNow()}`).catch((error) => {
    throw new Error(`加载异常：${url}${error.message}`)
  })
  const names = list.replaceAll('\r', '').split('\n').filter(Boolean)
  if (names.length === 0) throw new Error(`pack.txt没有被加载到:url:${url}`)
  return names.map((name) => remoteTable(remote, name))
}

function remoteTable(remote: string, name: string): Source {
  const path = `${remote}/${name.replace('.data', '.csv')}?v=${wallNow()}`
  return { path, read: () => web.getText(path) }
}

function bundledTable(name: string): Source {
  const path = name.replace(/\.[^.]*$/, '')
  return { path, read: async () => (await loadBytes(path)).bytes }
}

async function loadBytes(path: string): Promise<BufferAsset> {
  const bundle = await new Promise<Bundle>((resolve, reject) => {
    assets.loadBundle(BUNDLE, null, (error, loaded) => (loaded ? resolve(loaded) : reject(error)))
  })
  return new Promise((resolve, reject) => {
    bundle.load(path, BufferAsset, (error, asset) => (asset ? resolve(asset) : reject(error)))
  })
}

function report(error: unknown, where = ''): void {
  const message = where + (error instanceof Error ? error.message : error)
  console.error(message)
  tableHooks.reportFault({ confiErr: message })
}
