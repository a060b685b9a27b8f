/*
 * Turns a message into the bytes of a data package and back. The type decides which parts exist:
 * `Protocol` tells whether it has an id and a route, and both directions ask it, so they agree on
 * the layout. Encoding refuses values that don't fit, whereas decoding accepts damaged input and
 * fills the gaps.
 */
import type { MessageType } from '#net/Protocol'
import { Protocol } from '#net/Protocol'

export interface WireMessage {
  /** 0 for types without one. */
  id: number
  type: MessageType
  /** 1: `route` is a code of the dictionary. */
  compressRoute: number
  /** Absent for a response. */
  route?: number | string
  /**
   * After decoding, a view into the package's bytes and not a copy: changing one changes the
   * other.
   */
  body: Uint8Array
  compressGzip: number
}

const NO_BYTES = new Uint8Array()

/** The content of a data package: flag, id, route, body. */
export class Message {
  static encode(
    id: number,
    type: MessageType,
    compressRoute: boolean,
    route?: number | string | null,
    body?: Uint8Array | null,
    compressGzip = false,
  ): Uint8Array {
    const hasId = Protocol.msgHasId(type)
    const hasRoute = Protocol.msgHasRoute(type)
    const encodedRoute = hasRoute ? prepareRoute(compressRoute, route) : NO_BYTES
    // The lengths must match what the writers below produce, as the buffer is allocated once and
    // doesn't grow. An `id` given for a type without one is dropped.
    const idLength = hasId ? Protocol.caculateMsgIdBytes(id) : 0
    const routeLength = hasRoute ? lengthOfRoute(encodedRoute) : 0
    const buffer = new Uint8Array(Protocol.MSG_FLAG_BYTES + idLength + routeLength + (body?.length ?? 0))

    let offset = Protocol.encodeMsgFlag(type, compressRoute, buffer, 0, compressGzip)
    if (hasId) offset = Protocol.encodeMsgId(id, buffer, offset)
    if (hasRoute) offset = Protocol.encodeMsgRoute(compressRoute, encodedRoute, buffer, offset)
    if (body) Protocol.encodeMsgBody(body, buffer, offset)
    return buffer
  }

  /** Bytes that are missing because the message was cut off count as 0, a missing body as an empty one. */
  static decode(bytes: Uint8Array): WireMessage {
    // Example: 0x16 gives route flag 0, type 3 and gzip flag 1.
    const flag = bytes[0] ?? 0
    const compressRoute = flag & Protocol.MSG_COMPRESS_ROUTE_MASK
    const type: MessageType = (flag >> 1) & Protocol.MSG_TYPE_MASK
    const compressGzip = (flag >> 4) & Protocol.MSG_COMPRESS_GZIP_MASK
    const message: WireMessage = { id: 0, type, compressRoute, body: NO_BYTES, compressGzip }

    let offset = Protocol.MSG_FLAG_BYTES
    if (Protocol.msgHasId(type)) {
      let byte = 0
      let position = 0
      // Seven bits per byte, lowest first: ac 02 gives 44 + (2 << 7) = 300. Surplus bytes are read
      // but not added, so that `offset` still ends up behind the id. A missing byte reads as 0 and
      // ends the loop.
      do {
        byte = bytes[offset++] ?? 0
        if (position < Protocol.MSG_ID_MAX_BYTES) message.id |= (byte & 0x7f) << (7 * position)
        position++
      } while (byte >= 128)
      // A fifth byte can reach the sign bit; without the mask the id could turn negative.
      message.id &= 0x7fffffff
    }
    if (Protocol.msgHasRoute(type)) {
      if (compressRoute) {
        // High byte first: 02 01 is 513.
        message.route = ((bytes[offset] ?? 0) << 8) | (bytes[offset + 1] ?? 0)
        offset += Protocol.MSG_ROUTE_CODE_BYTES
      } else {
        const length = bytes[offset++] ?? 0
        message.route = Protocol.strdecode(bytes.subarray(offset, offset + length))
        // May point beyond the end if the route was cut off; `subarray` then yields an empty body.
        offset += length
      }
    }
    message.body = bytes.subarray(offset)
    return message
  }
}

function lengthOfRoute(route: number | Uint8Array): number {
  return typeof route === 'number' ? Protocol.MSG_ROUTE_CODE_BYTES : Protocol.MSG_ROUTE_LEN_BYTES + route.length
}

/** Returns a code unchanged, and the bytes of a text. */
function prepareRoute(compressRoute: boolean, route: number | string | null | undefined): number | Uint8Array {
  if (compressRoute) {
    if (typeof route !== 'number') throw new Error('error flag for number route!')
    return route
  }
  const text = Protocol.strencode(String(route ?? ''))
  // Counts bytes, not characters, because the length is written as one byte: of a character that
  // takes three bytes, 85 fit.
  if (text.length > 255) throw new Error('route maxlength is overflow')
  return text
}
