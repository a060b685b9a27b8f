import { createHash } from 'node:crypto'

export function hash(data: Uint8Array | string): string {
  return createHash('sha256').update(data).digest('hex').slice(0, 12)
}

/** Files are named after their content, so they can be cached for ever. */
export function fileName(bytes: Uint8Array | string, ending: string): string {
  return `${hash(bytes)}.${ending}`
}
