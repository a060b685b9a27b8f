import type { PackageType } from '#net/Protocol'
import { Protocol } from '#net/Protocol'

export interface WirePackage {
  type: PackageType
  /** Absent for a length of 0. */
  body?: Uint8Array
}

/** The unit inside a frame: 1 byte type, 3 bytes length, body. */
export class Package {
  static encode(type: PackageType, body?: Uint8Array): Uint8Array {
    const length = body?.length ?? 0
    const bytes = new Uint8Array(Protocol.PKG_HEAD_BYTES + length)
    bytes[0] = type
    bytes[1] = length >> 16
    bytes[2] = length >> 8
    bytes[3] = length
    if (body) bytes.set(body, Protocol.PKG_HEAD_BYTES)
    return bytes
  }

  /** All packages of a frame. Their bodies are views on its bytes. If the last one was cut off, it is filled up with zeros. */
  static decode(frame: Uint8Array): WirePackage[] {
    const packages: WirePackage[] = []
    let offset = 0
    while (offset < frame.length) {
      const type = frame[offset]
      const length = ((frame[offset + 1] ?? 0) << 16) | ((frame[offset + 2] ?? 0) << 8) | (frame[offset + 3] ?? 0)
      offset += Protocol.PKG_HEAD_BYTES
      packages.push(length === 0 ? { type } : { type, body: readBody(frame, offset, length) })
      offset += length
    }
    return packages
  }
}

function readBody(frame: Uint8Array, offset: number, length: number): Uint8Array {
  const received = frame.subarray(offset, offset + length)
  if (received.length === length) return received
  const body = new Uint8Array(length)
  body.set(received)
  return body
}
