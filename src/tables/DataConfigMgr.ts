import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { guard } from '#platform/engine/current'
import { wallNow } from '#platform/engine/time'
import { web } from '#platform/net/web'
import { openZip } from '#platform/net/zip'
import type { TableSource } from '#tables/BaseConfig'
import { BaseConfig } from '#tables/BaseConfig'
import { ConfigInit } from '#tables/ConfigInit'
import { tableHooks } from '#tables/tableHooks'

type Done = (() => void) | null
/** From 0 to 1. */
type Progress = ((done: number) => void) | null
/** Called if no table can be loaded; `retry` tries again. */
type Failed = (error: Error, retry: () => void) => void

interface Source {
  /** File name, address or path of the table. */
  path: string
  read(): Promise<TableSource>
}

const BUNDLE = 'config'
/** All tables of the start in one archive. */
const ARCHIVE = 'login'
/** The file begins with this many bytes that the client doesn't need. */
const PREFIX_BYTES = 12

/** Loads tables and gives them to their readers: all tables at the start, those of a module that are still missing before it opens. The readers decode them. */
export class DataConfigMgr {
  /** Tables whose readers have them, so that none is loaded twice. */
  static readonly configInitMark: Record<string, boolean> = {}

  /** Loads all tables, from the packed archive or from the table server `remote`. A damaged table is reported, and the others are still loaded. */
  static async init(onComplete: Done, onProgress: Progress = null, remote = '', onFailed?: Failed): Promise<void> {
    BaseConfig.useCsv = !!remote
    try {
      const sources = remote ? await loadRemotePack(remote) : await openArchive()
      const others = remote ? [] : await tablesBeside(sources)
      await passToReaders([...sources, ...others], onProgress)
    } catch (error) {
      report(error)
      const retry = () => void DataConfigMgr.init(onComplete, onProgress, remote, onFailed)
      if (onFailed) guard(onFailed, null, error as Error, retry)
      return
    }
    if (onComplete) guard(onComplete)
  }

  /** Loads those of the tables that aren't loaded yet. `onComplete` is called even if some fail. */
  static async loadConfig(names: string | readonly string[], onComplete: Done = null, onProgress: Progress = null, remote = ''): Promise<void> {
    const missing = [names].flat().filter((name) => !DataConfigMgr.configInitMark[DataConfigMgr.getConfigParserKey(name)])
    const sources = missing.map((name) => (remote ? remoteTable(remote, name) : bundledTable(name)))
    await passToReaders(sources, onProgress)
    if (onComplete) guard(onComplete)
  }

  /** Throws if the table is damaged. A table without a reader is ignored. */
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

/** Gives each table to its reader as soon as it is loaded. */
async function passToReaders(sources: readonly Source[], onProgress: Progress): Promise<void> {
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

/** A damaged archive is loaded once more. */
function openArchive(): Promise<Source[]> {
  return readArchive().catch(readArchive)
}

async function readArchive(): Promise<Source[]> {
  const archive = await loadBytes(ARCHIVE)
  try {
    const entries = await openZip(archive.bytes.subarray(PREFIX_BYTES))
    const tables = entries.filter((entry) => !entry.isFolder)
    if (tables.length === 0) throw new Error('the archive of the tables is empty')
    // Its bytes are in memory now, so the entries can still be read.
    assets.release(archive)
    return tables.map(({ name, read }) => ({ path: name, read }))
  } catch (error) {
    assets.reject(archive)
    throw error
  }
}

/**
 * Tables may lie beside the archive, for the modules that name them. They are loaded at the start too, because other screens, the lobby among
 * them, ask for their rows before such a module opens.
 */
async function tablesBeside(packed: readonly Source[]): Promise<Source[]> {
  const names = new Set(packed.map(({ path }) => DataConfigMgr.getConfigParserKey(path)))
  const bundle = await openBundle()
  return [...ConfigInit.inst.parserMap.keys()].filter((name) => !names.has(name) && bundle.has(name, BufferAsset)).map(bundledTable)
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

function openBundle(): Promise<Bundle> {
  return new Promise((resolve, reject) => {
    assets.loadBundle(BUNDLE, null, (error, loaded) => (loaded ? resolve(loaded) : reject(error)))
  })
}

async function loadBytes(path: string): Promise<BufferAsset> {
  const bundle = await openBundle()
  return new Promise((resolve, reject) => {
    bundle.load(path, BufferAsset, (error, asset) => (asset ? resolve(asset) : reject(error)))
  })
}

function report(error: unknown, where = ''): void {
  const message = where + (error instanceof Error ? error.message : error)
  console.error(message)
  tableHooks.reportFault({ confiErr: message })
}
