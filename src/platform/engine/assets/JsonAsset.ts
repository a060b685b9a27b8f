import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

/** Shared by everyone who loads it: copy what you change. */
export class JsonAsset extends Asset {
  json: unknown

  constructor(json: unknown) {
    super()
    this.json = json
  }

  protected override engFree(): void {
    this.json = null
  }
}

function freeze(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || Object.isFrozen(value)) return value
  for (const member of Object.values(value)) freeze(member)
  return Object.freeze(value)
}

registerLoader('json', {
  type: JsonAsset,
  async load(source) {
    const json = await source.json()
    // Frozen during development only, to find code that changes a shared record. It would cost players time.
    return new JsonAsset(import.meta.env.DEV ? freeze(json) : json)
  },
})
