import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

const NOTHING = new Uint8Array(0)

/** Bytes as they are; also any file that is wanted only for its `nativeUrl`, whose bytes are not read. */
export class BufferAsset extends Asset {
  bytes: Uint8Array

  constructor(bytes: Uint8Array) {
    super()
    this.bytes = bytes
  }

  protected override engFree(): void {
    this.bytes = NOTHING
  }
}

registerLoader('buffer', { type: BufferAsset, load: async ({ extra, bytes }) => new BufferAsset(extra.stream ? NOTHING : await bytes()) })
