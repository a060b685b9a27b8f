import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

/** Which program draws a picture, with which switches and first values. */
export interface MaterialRecipe {
  vertex: 'sprite' | 'lit' | 'grass'
  fragment: string
  defines?: Record<string, boolean>
  /** Numbers, lists of numbers, or "texture" for one that is set later. */
  properties?: Record<string, number | number[] | 'texture'>
}

export class Material extends Asset {
  readonly recipe: MaterialRecipe

  constructor(recipe: MaterialRecipe) {
    super()
    this.recipe = recipe
  }
}

registerLoader('material', { type: Material, load: async ({ json }) => new Material(await json()) })
