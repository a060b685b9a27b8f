import { MsgDecoder } from '#net/MsgDecoder'
import { MsgEncoder } from '#net/MsgEncoder'
import type { Description, ParsedProtos } from '#net/Parser'
import { isSimpleType, TYPES } from '#net/protoTypes'

/**
 * Compact bodies for the routes that the descriptions name. Heads and numbers look like ordinary protobuf,
 * but lists carry the count of their values instead of their length, and there are booleans and JSON objects.
 */
export class Protobuf {
  static readonly TYPES = TYPES
  static readonly isSimpleType = isSimpleType

  private readonly encoder = new MsgEncoder()
  private readonly decoder: MsgDecoder

  /** `report` hears of the description that a body did not fit. */
  constructor(report: (description: Description) => void) {
    this.decoder = new MsgDecoder(report)
  }

  init({ encoderProtos, decoderProtos }: { encoderProtos?: ParsedProtos; decoderProtos?: ParsedProtos }): void {
    this.encoder.init(encoderProtos ?? {})
    this.decoder.init(decoderProtos ?? {})
  }

  encode(route: string, message: object): Uint8Array | undefined {
    return this.encoder.encode(route, message)
  }

  decode(route: string, bytes: Uint8Array): Record<string, unknown> | undefined {
    return this.decoder.decode(route, bytes)
  }
}
