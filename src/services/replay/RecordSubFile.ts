/**
 * Half a minute of a recorded battle, big-endian: final flag (1 byte), end time (4), `loadData` and `battleData` as JSON
 * (each a 4-byte length around a text with a 2-byte length), then the server's pushes, each behind a 4-byte length.
 */
import { openZip } from '#platform/net/zip'
import { ByteArray } from '#platform/util/ByteArray'
import type { BattleData, LoadData } from '#session/battle/battleRecords'

/** The battle as it stood when a sub-file began. */
export interface RecordLoadInfo {
  loadData: LoadData
  battleData: BattleData
}

export interface RecordSubFile {
  /** From 1. */
  number: number
  isFinal: boolean
  /** Seconds of the servers' clock; 0: not given. */
  endTime: number
  loadInfo: RecordLoadInfo
  /** Positioned at the first message. Messages are decoded when their frame is played. */
  messages: ByteArray
}

const LENGTH_BYTES = 4

/** The sub-files of one download, by number. Rejects when the archive or a head is damaged, or when it holds none. */
export async function readSubFiles(archive: Uint8Array): Promise<RecordSubFile[]> {
  const entries = (await openZip(archive)).filter(({ name }) => /^[1-9]\d*\.bin$/.test(name))
  if (entries.length === 0) throw new Error('the archive holds no sub-file')
  const files = await Promise.all(entries.map(async (entry) => readSubFile(Number.parseInt(entry.name, 10), await entry.read())))
  return files.sort((a, b) => a.number - b.number)
}

function readSubFile(number: number, bytes: Uint8Array): RecordSubFile {
  const reader = new ByteArray(bytes)
  const readBlock = () => JSON.parse(new ByteArray(reader.readBytes(reader.readUnsignedInt())).readUTF())
  const isFinal = reader.readUnsignedByte() === 1
  const endTime = reader.readUnsignedInt()
  const loadInfo: RecordLoadInfo = { loadData: readBlock(), battleData: readBlock() }
  // So the battle starts as it does for a player who reconnects.
  loadInfo.battleData.reconnectType = 1
  return { number, isFinal, endTime, loadInfo, messages: reader }
}

/** undefined at the end, and for a message that is cut off. */
export function nextMessage(reader: ByteArray): Uint8Array | undefined {
  if (reader.length - reader.position < LENGTH_BYTES) return undefined
  const length = reader.readUnsignedInt()
  return length <= reader.length - reader.position ? reader.readBytes(length) : undefined
}
