import type { ParsedProtos } from '#net/Parser'
import { Parser } from '#net/Parser'
import { Protobuf } from '#net/Protobuf'
import { Protocol } from '#net/Protocol'
import type { Body } from '#server/answers'
import { onlyPromised } from '#server/promisedFields'

export interface WireOptions {
  /** Routes and pushes that are sent as numbers. */
  dict?: Record<string, number>
  /** Descriptions of binary bodies, the same that the client has. Everything else is sent as JSON. */
  clientProtos?: Record<string, unknown>
  serverProtos?: Record<string, unknown>
  /** Sends only what every server sends, and leaves out whatever may be missing. For tests of the client. */
  isBare?: boolean
}

/** Encodes and decodes routes and bodies by the client's rules, with incoming and outgoing exchanged. */
export class Wire {
  private readonly routes: Map<number, string>
  private readonly incoming: ParsedProtos
  private readonly outgoing: ParsedProtos
  private readonly protobuf = new Protobuf(() => {})

  constructor(private readonly options: WireOptions) {
    this.routes = new Map(Object.entries(options.dict ?? {}).map(([route, code]) => [code, route]))
    this.incoming = Parser.parse(options.clientProtos ?? {})
    this.outgoing = Parser.parse(options.serverProtos ?? {})
    this.protobuf.init({ encoderProtos: this.outgoing, decoderProtos: this.incoming })
  }

  get dict(): Record<string, number> | undefined {
    return this.options.dict
  }

  codeOf(route: string): number | undefined {
    return this.dict?.[route]
  }

  routeOf(route: string | number = ''): string {
    return typeof route === 'number' ? (this.routes.get(route) ?? '') : route
  }

  /** Throws if the body cannot be read. A record without fields has no bytes. */
  read(route: string, bytes: Uint8Array): Body {
    if (bytes.length === 0) return {}
    const body = Object.hasOwn(this.incoming, route) ? this.protobuf.decode(route, bytes) : JSON.parse(Protocol.strdecode(bytes))
    if (typeof body !== 'object' || body === null) throw new Error('the body is no record')
    return body
  }

  /** Everything that the server sends passes here, also recorded battles. */
  write(route: string, body: Body): Uint8Array | undefined {
    const sent = this.options.isBare ? onlyPromised(route, body) : body
    return Object.hasOwn(this.outgoing, route) ? this.protobuf.encode(route, sent) : Protocol.strencode(JSON.stringify(sent))
  }
}
