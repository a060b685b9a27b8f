import type { FilePort } from '#platform/ports'

/** A phone's files, kept in memory. */
export class MemoryFiles implements FilePort {
  readonly writablePath = '/phone/'
  /** Set it to refuse writing, as a full device does. */
  failWrites = false
  readonly content = new Map<string, Uint8Array>()
  private searchPaths: string[] = []

  exists(path: string): boolean {
    return this.content.has(path)
  }

  readText(path: string): string | null {
    const bytes = this.readBytes(path)
    return bytes && new TextDecoder().decode(bytes)
  }

  readBytes(path: string): Uint8Array | null {
    return this.content.get(path) ?? null
  }

  writeText(path: string, text: string): boolean {
    return this.writeBytes(path, new TextEncoder().encode(text))
  }

  writeBytes(path: string, bytes: Uint8Array): boolean {
    if (this.failWrites) return false
    this.content.set(path, bytes.slice())
    return true
  }

  rename(from: string, to: string): boolean {
    const bytes = this.content.get(from)
    return bytes !== undefined && this.writeBytes(to, bytes) && this.content.delete(from)
  }

  remove(path: string): boolean {
    const found = [...this.content.keys()].filter((one) => one === path || one.startsWith(`${path}/`))
    for (const one of found) this.content.delete(one)
    return found.length > 0
  }

  getSearchPaths(): string[] {
    return [...this.searchPaths]
  }

  setSearchPaths(paths: string[]): void {
    this.searchPaths = [...paths]
  }
}
