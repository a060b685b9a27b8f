/** The package is what one frame carries, the message is the content of a data package. */
export enum PackageType {
  TYPE_HANDSHAKE = 1,
  TYPE_HANDSHAKE_ACK = 2,
  TYPE_HEARTBEAT = 3,
  TYPE_DATA = 4,
  TYPE_KICK = 5,
}

export enum MessageType {
  TYPE_REQUEST = 0,
  TYPE_NOTIFY = 1,
  TYPE_RESPONSE = 2,
  TYPE_PUSH = 3,
}

const decoder = new TextDecoder('utf-8', { ignoreBOM: true })
const encoder = new TextEncoder()
const SURROGATE = /[\ud800-\udfff]/
const SURROGATE_OR_BROKEN = /[\ud800-\udfff\ufffd]/

/** Constants of the wire, its text codec and the writers of a message's fields. */
export class Protocol {
  static readonly PKG_HEAD_BYTES = 4
  static readonly MSG_FLAG_BYTES = 1
  static readonly MSG_ROUTE_CODE_BYTES = 2
  static readonly MSG_ID_MAX_BYTES = 5
  static readonly MSG_ROUTE_LEN_BYTES = 1
  static readonly MSG_ROUTE_CODE_MAX = 0xffff
  static readonly MSG_COMPRESS_ROUTE_MASK = 0x1
  static readonly MSG_COMPRESS_GZIP_MASK = 0x1
  static readonly MSG_COMPRESS_GZIP_ENCODE_MASK = 1 << 4
  static readonly MSG_TYPE_MASK = 0x7

  /**
   * Each 16-bit unit is encoded by itself: the two halves of an emoji travel as three bytes each, where
   * UTF-8 has four for both. Texts without such halves are plain UTF-8, which the runtime does faster.
   */
  static strencode(text: string): Uint8Array {
    if (!SURROGATE.test(text)) return encoder.encode(text)
    const bytes = new Uint8Array(Protocol.byteLength(text))
    Protocol.writeText(text, bytes, 0)
    return bytes
  }

  static strdecode(bytes: Uint8Array): string {
    const text = decoder.decode(bytes)
    return SURROGATE_OR_BROKEN.test(text) ? Protocol.readText(bytes, 0, bytes.length) : text
  }

  static byteLength(text: string): number {
    let length = 0
    for (let i = 0; i < text.length; i++) {
      const unit = text.charCodeAt(i)
      length += unit <= 0x7f ? 1 : unit <= 0x7ff ? 2 : 3
    }
    return length
  }

  /** Returns the offset after the text. */
  static writeText(text: string, buffer: Uint8Array, offset: number): number {
    for (let i = 0; i < text.length; i++) {
      const unit = text.charCodeAt(i)
      if (unit <= 0x7f) {
        buffer[offset++] = unit
      } else if (unit <= 0x7ff) {
        buffer[offset++] = 0xc0 | (unit >> 6)
        buffer[offset++] = 0x80 | (unit & 0x3f)
      } else {
        buffer[offset++] = 0xe0 | (unit >> 12)
        buffer[offset++] = 0x80 | ((unit >> 6) & 0x3f)
        buffer[offset++] = 0x80 | (unit & 0x3f)
      }
    }
    return offset
  }

  /** Bytes that a cut-off text lacks count as 0. */
  static readText(bytes: Uint8Array, from: number, to: number): string {
    let text = ''
    let units: number[] = []
    let at = from
    while (at < to) {
      const lead = bytes[at++]
      if (lead < 0x80) {
        units.push(lead)
      } else if (lead < 0xe0) {
        units.push(((lead & 0x1f) << 6) | continuationBits(bytes, at++, to))
      } else {
        units.push(((lead & 0x0f) << 12) | (continuationBits(bytes, at, to) << 6) | continuationBits(bytes, at + 1, to))
        at += 2
      }
      if (units.length === MAX_UNITS_PER_CALL) {
        text += String.fromCharCode.apply(null, units)
        units = []
      }
    }
    return text + String.fromCharCode.apply(null, units)
  }

  static msgHasId(type: MessageType): boolean {
    return type === MessageType.TYPE_REQUEST || type === MessageType.TYPE_RESPONSE
  }

  static msgHasRoute(type: MessageType): boolean {
    return type === MessageType.TYPE_REQUEST || type === MessageType.TYPE_NOTIFY || type === MessageType.TYPE_PUSH
  }

  static caculateMsgIdBytes(id: number): number {
    let length = 1
    for (let rest = Math.floor(id / 128); rest > 0; rest = Math.floor(rest / 128)) length++
    return length
  }

  static encodeMsgFlag(type: MessageType, compressRoute: boolean, buffer: Uint8Array, offset: number, compressGzip: boolean): number {
    if (!(type in MessageType)) throw new Error(`unkonw message type: ${type}`)
    const gzip = compressGzip ? Protocol.MSG_COMPRESS_GZIP_ENCODE_MASK : 0
    buffer[offset] = (type << 1) | (compressRoute ? Protocol.MSG_COMPRESS_ROUTE_MASK : 0) | gzip
    return offset + Protocol.MSG_FLAG_BYTES
  }

  static encodeMsgId(id: number, buffer: Uint8Array, offset: number): number {
    let rest = id
    do {
      const low = rest % 128
      rest = Math.floor(rest / 128)
      buffer[offset++] = rest > 0 ? low + 128 : low
    } while (rest > 0)
    return offset
  }

  /** `route`: a code from the dictionary, or the bytes of its text. */
  static encodeMsgRoute(compressRoute: boolean, route: number | Uint8Array, buffer: Uint8Array, offset: number): number {
    if (compressRoute) {
      if (typeof route !== 'number' || !(route <= Protocol.MSG_ROUTE_CODE_MAX)) throw new Error('route number is overflow')
      buffer[offset] = (route >> 8) & 0xff
      buffer[offset + 1] = route & 0xff
      return offset + Protocol.MSG_ROUTE_CODE_BYTES
    }
    const text = route as Uint8Array
    buffer[offset] = text.length
    return Protocol.encodeMsgBody(text, buffer, offset + Protocol.MSG_ROUTE_LEN_BYTES)
  }

  static encodeMsgBody(body: Uint8Array, buffer: Uint8Array, offset: number): number {
    buffer.set(body, offset)
    return offset + body.length
  }

  static copyArray(to: Uint8Array, toOffset: number, from: Uint8Array, fromOffset: number, count: number): void {
    to.set(from.subarray(fromOffset, fromOffset + count), toOffset)
  }

  /** Zero-filled for a length, a copy for bytes. */
  static alloc_buffer(source: number | Uint8Array): Uint8Array {
    return typeof source === 'number' ? new Uint8Array(source) : source.slice()
  }
}

/** Some engines allow no more arguments for `fromCharCode`. */
const MAX_UNITS_PER_CALL = 8192

function continuationBits(bytes: Uint8Array, at: number, to: number): number {
  return at < to ? bytes[at] & 0x3f : 0
}
