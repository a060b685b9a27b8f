import type { ParsedProtos } from '#net/Parser'
import { Parser } from '#net/Parser'
import { Protobuf } from '#net/Protobuf'
import { Protocol } from '#net/Protocol'
import type { Body } from '#server/answers'

export interface WireOptions {
  /** Routes and pushes that travel as numbers. */
  dict?: Record<string, number>
  /** Descriptions of binary bodies, the same that the client has. Everything else travels as JSON. */
  clientProtos?: Record<string, unknown>
  serverProtos?: Record<string, unknown>
}

/** How routes and bodies are written: the client's rules with the sides exchanged. */
export class Wire {
  private readonly _routes: Map<number, string>
  private readonly _incoming: ParsedProtos
  private readonly _outgoing: ParsedProtos
  private readonly _protobuf = new Protobuf(() => {})

  constructor(private readonly _options: WireOptions) {
    this._routes = new Map(Object.entries(_options.dict ?? {}).map(([route, code]) => [code, route]))
    this._incoming = Parser.parse(_options.clientProtos ?? {})
    this._outgoing = Parser.parse(_options.serverProtos ?? {})
    this._protobuf.init({ encoderProtos: this._outgoing, decoderProtos: this._incoming })
  }

  get dict(): Record<string, number> | undefined {
    return this._options.dict
  }

  codeOf(route: string): number | undefined {
    return this.dict?.[route]
  }

  routeOf(route: string | number = ''): string {
    return typeof route === 'number' ? (this._routes.get(route) ?? '') : route
  }

  /** A body that cannot be read throws; a record without fields travels as nothing. */
  read(route: string, bytes: Uint8Array): Body {
    if (bytes.length === 0) return {}
    const body = Object.hasOwn(this._incoming, route) ? this._protobuf.decode(route, bytes) : JSON.parse(Protocol.strdecode(bytes))
    if (typeof body !== 'object' || body === null) throw new Error('the body is no record')
    return body
  }

  write(route: string, body: Body): Uint8Array | undefined {
    return Object.hasOwn(this._outgoing, route) ? this._protobuf.encode(route, body) : Protocol.strencode(JSON.stringify(body))
  }
}
