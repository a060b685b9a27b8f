import { unzipSync } from 'fflate'

export interface ZipEntry {
  name: string
  isFolder: boolean
  read(): Promise<Uint8Array>
}

/** Lists an archive in memory; an entry is inflated when it is read. Rejects what it cannot read. */
export async function openZip(bytes: Uint8Array): Promise<ZipEntry[]> {
  const entries: ZipEntry[] = []
  unzipSync(bytes, {
    filter({ name }) {
      const index = entries.length
      entries.push({ name, isFolder: name.endsWith('/'), read: async () => readEntry(bytes, index) })
      return false
    },
  })
  return entries
}

/** By place, because names may come twice. */
function readEntry(bytes: Uint8Array, index: number): Uint8Array {
  let at = 0
  const found = unzipSync(bytes, { filter: () => at++ === index })
  return Object.values(found)[0]
}
