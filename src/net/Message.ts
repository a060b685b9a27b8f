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
  body: Uint8Array
  compressGzip: number
}

const NOTHING = new Uint8Array()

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
    const place = hasRoute ? checkedRoute(compressRoute, route) : NOTHING
    const idLength = hasId ? Protocol.caculateMsgIdBytes(id) : 0
    const routeLength = !hasRoute ? 0 : typeof place === 'number' ? Protocol.MSG_ROUTE_CODE_BYTES : Protocol.MSG_ROUTE_LEN_BYTES + place.length
    const buffer = new Uint8Array(Protocol.MSG_FLAG_BYTES + idLength + routeLength + (body?.length ?? 0))

    let offset = Protocol.encodeMsgFlag(type, compressRoute, buffer, 0, compressGzip)
    if (hasId) offset = Protocol.encodeMsgId(id, buffer, offset)
    if (hasRoute) offset = Protocol.encodeMsgRoute(compressRoute, place, buffer, offset)
    if (body) Protocol.encodeMsgBody(body, buffer, offset)
    return buffer
  }

  /** What a message that was cut off lacks reads as 0 and as an empty body. */
  static decode(bytes: Uint8Array): WireMessage {
    const flag = bytes[0] ?? 0
    const compressRoute = flag & Protocol.MSG_COMPRESS_ROUTE_MASK
    const type: MessageType = (flag >> 1) & Protocol.MSG_TYPE_MASK
    const compressGzip = (flag >> 4) & Protocol.MSG_COMPRESS_GZIP_MASK
    const message: WireMessage = { id: 0, type, compressRoute, body: NOTHING, compressGzip }

    let offset = Protocol.MSG_FLAG_BYTES
    if (Protocol.msgHasId(type)) {
      let byte = 0
      let position = 0
      do {
        byte = bytes[offset++] ?? 0
        if (position < Protocol.MSG_ID_MAX_BYTES) message.id |= (byte & 0x7f) << (7 * position)
        position++
      } while (byte >= 128)
      message.id &= 0x7fffffff
    }
    if (Protocol.msgHasRoute(type)) {
      if (compressRoute) {
        message.route = ((bytes[offset] ?? 0) << 8) | (bytes[offset + 1] ?? 0)
        offset += Protocol.MSG_ROUTE_CODE_BYTES
      } else {
        const length = bytes[offset++] ?? 0
        message.route = Protocol.strdecode(bytes.subarray(offset, offset + length))
        offset += length
      }
    }
    message.body = bytes.subarray(offset)
    return message
  }
}

/** A code as it is, a text as its bytes. */
function checkedRoute(compressRoute: boolean, route: number | string | null | undefined): number | Uint8Array {
  if (compressRoute) {
    if (typeof route !== 'number') throw new Error('error flag for number route!')
    return route
  }
  const text = Protocol.strencode(String(route ?? ''))
  if (text.length > 255) throw new Error('route maxlength is overflow')
  return text
}
