import type { FilePort, HostPort } from '#platform/ports'

const TARGET = 'files'
/** Bytes that are converted with one call, whose number of arguments is limited. */
const CHUNK = 0x8000

/** The phone's files, read and written by the app around the page. Bytes are sent as Base64. */
export class HostFiles implements FilePort {
  constructor(private readonly host: HostPort) {}

  get writablePath(): string {
    return this.text('getWritablePath') ?? ''
  }

  exists(path: string): boolean {
    return this.flag('exists', path)
  }

  readText(path: string): string | null {
    const bytes = this.readBytes(path)
    return bytes && new TextDecoder().decode(bytes)
  }

  readBytes(path: string): Uint8Array | null {
    const encoded = this.text('read', path)
    return encoded === null ? null : Uint8Array.from(atob(encoded), (char) => char.charCodeAt(0))
  }

  writeText(path: string, text: string): boolean {
    return this.writeBytes(path, new TextEncoder().encode(text))
  }

  writeBytes(path: string, bytes: Uint8Array): boolean {
    let raw = ''
    for (let at = 0; at < bytes.length; at += CHUNK) raw += String.fromCharCode(...bytes.subarray(at, at + CHUNK))
    return this.flag('write', path, btoa(raw))
  }

  rename(from: string, to: string): boolean {
    return this.flag('rename', from, to)
  }

  remove(path: string): boolean {
    return this.flag('remove', path)
  }

  getSearchPaths(): string[] {
    return JSON.parse(this.text('getSearchPaths') || '[]')
  }

  /** The app also looks for the page's own files there. */
  setSearchPaths(paths: string[]): void {
    this.host.call(TARGET, 'setSearchPaths', 'void', JSON.stringify(paths))
  }

  private text(method: string, ...args: string[]): string | null {
    return this.host.call(TARGET, method, 'text', ...args)?.toString() ?? null
  }

  private flag(method: string, ...args: string[]): boolean {
    return this.host.call(TARGET, method, 'bool', ...args) === true
  }
}
