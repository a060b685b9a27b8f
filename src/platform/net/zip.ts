import { inflateSync } from 'fflate'
import { utf8 } from '#platform/util/ByteArray'

export interface ZipEntry {
  name: string
  isFolder: boolean
  read(): Promise<Uint8Array>
}

const END = { mark: 0x06054b50, size: 22 }
const ENTRY = { mark: 0x02014b50, size: 46 }
const LOCAL_SIZE = 30
const DEFLATED = 8

/**
 * Lists the entries of an archive. Each is unpacked when it is read. Rejects if the archive is invalid. The directory is
 * read here, once, because the library would read it again for each of the 150 tables.
 */
export async function openZip(bytes: Uint8Array): Promise<ZipEntry[]> {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  let end = bytes.length - END.size
  while (end >= 0 && view.getUint32(end, true) !== END.mark) end--
  if (end < 0) throw new Error('this is no zip archive')
  let at = view.getUint32(end + 16, true)
  return Array.from({ length: view.getUint16(end + 10, true) }, () => {
    const entry = at
    if (view.getUint32(entry, true) !== ENTRY.mark) throw new Error('the directory of the zip archive is damaged')
    const nameEnd = entry + ENTRY.size + view.getUint16(entry + 28, true)
    const name = utf8(bytes, entry + ENTRY.size, nameEnd)
    at = nameEnd + view.getUint16(entry + 30, true) + view.getUint16(entry + 32, true)
    return { name, isFolder: name.endsWith('/'), read: async () => checked(name, readEntry(bytes, view, entry), view.getUint32(entry + 16, true)) }
  })
}

function readEntry(bytes: Uint8Array, view: DataView, entry: number): Uint8Array {
  const local = view.getUint32(entry + 42, true)
  const start = local + LOCAL_SIZE + view.getUint16(local + 26, true) + view.getUint16(local + 28, true)
  const packed = bytes.subarray(start, start + view.getUint32(entry + 20, true))
  const method = view.getUint16(entry + 10, true)
  if (method === 0) return packed.slice()
  if (method !== DEFLATED) throw new Error(`entries of a zip archive packed by method ${method} cannot be read`)
  return inflateSync(packed, { out: new Uint8Array(view.getUint32(entry + 24, true)) })
}

const CRC_TABLE = new Int32Array(256).map((_, byte) => {
  let crc = byte
  for (let bit = 0; bit < 8; bit++) crc = crc & 1 ? 0xedb88320 ^ (crc >>> 1) : crc >>> 1
  return crc
})

/** Checks the checksum. Without that, a damaged byte would become a wrong value in a table. */
function checked(name: string, content: Uint8Array, expected: number): Uint8Array {
  let crc = -1
  for (let i = 0; i < content.length; i++) crc = CRC_TABLE[(crc ^ content[i]) & 0xff] ^ (crc >>> 8)
  if (~crc >>> 0 !== expected) throw new Error(`"${name}" of the zip archive is damaged`)
  return content
}
