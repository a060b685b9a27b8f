import { parseJson } from '#common/parseJson'
import { atStartUp } from '#framework/startUp'
import { storage } from '#platform/engine/storage'

export interface RecordCacheInfo {
  /** Names of the records by slot. */
  fileList: string[]
  version: number
  /** The slot that is written next. */
  coverIndex: number
}

/** The last downloaded battle records, in a ring of slots in the device's storage. */
export class RecordMgr {
  static readonly MY_RECORD_CACHE_INFO = 'MY_RECORD_CACHE_INFO'
  static readonly RECORD_FILE_PATH = 'RECORD_FILE_PATH'
  static readonly RECORD_VERSION = 0.2
  static readonly MAX_RECORD_NUM = 10

  /** Does nothing for a record that is stored already, or if the device's storage is full. */
  static saveRecordInLocal(bytes: Uint8Array, name: string): void {
    const info = readIndex() ?? freshIndex()
    if (info.fileList.includes(name)) return
    const { coverIndex } = info
    const key = slotKey(coverIndex)
    const replaced = storage.getItem(key) ?? ''
    const fileList = [...info.fileList]
    fileList[coverIndex] = name
    const isStored = storage.setItem(key, bytes.join(',')) && writeIndex({ ...info, fileList, coverIndex: (coverIndex + 1) % RecordMgr.MAX_RECORD_NUM })
    if (isStored) return
    // One of them without the other would give a record the name of another.
    storage.setItem(key, replaced)
    writeIndex(info)
  }

  static getRecord(name: string): Uint8Array | undefined {
    const slot = readIndex()?.fileList.indexOf(name) ?? -1
    const numbers = slot < 0 ? undefined : parseJson<number[]>(`[${storage.getItem(slotKey(slot)) ?? ''}]`)
    return numbers && Uint8Array.from(numbers)
  }

  /** Forgets the records if another version of the client stored them. */
  static compareRecordVersion(): void {
    const info = readIndex()
    if (!info || info.version === RecordMgr.RECORD_VERSION) return
    for (const slot of info.fileList.keys()) storage.setItem(slotKey(slot), '')
    writeIndex(freshIndex())
  }
}

function slotKey(slot: number): string {
  return RecordMgr.RECORD_FILE_PATH + slot
}

function freshIndex(): RecordCacheInfo {
  return { fileList: [], version: RecordMgr.RECORD_VERSION, coverIndex: 0 }
}

function readIndex(): RecordCacheInfo | undefined {
  const info = parseJson<RecordCacheInfo>(storage.getItem(RecordMgr.MY_RECORD_CACHE_INFO))
  return Array.isArray(info?.fileList) ? { ...freshIndex(), ...info, version: info.version } : undefined
}

function writeIndex(info: RecordCacheInfo): boolean {
  return storage.setItem(RecordMgr.MY_RECORD_CACHE_INFO, JSON.stringify(info))
}

atStartUp('prepare', RecordMgr.compareRecordVersion)
