import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Renderable } from '#platform/engine/render/Renderable'
import type { Texture } from '#platform/engine/render/Texture'
import type { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

export type MaterialValue = number | ArrayLike<number> | Color | Vec2 | Texture

/** Which program draws a picture, with which switches and first values. */
export interface MaterialRecipe {
  vertex: 'sprite' | 'lit' | 'grass'
  fragment: string
  defines?: Record<string, boolean>
  /** Numbers, lists of numbers, or "texture" for one that is set later. */
  properties?: Record<string, number | number[] | 'texture'>
}

export class Material extends Asset {
  private static _sprite: Material | undefined

  readonly recipe: MaterialRecipe
  /** What has been set over the recipe's first values. */
  readonly engValues = new Map<string, MaterialValue>()

  constructor(recipe: MaterialRecipe) {
    super()
    this.recipe = recipe
  }

  /** What draws everything that has no material of its own. */
  static builtin(name: '2d-sprite'): Material {
    if (!Material._sprite) {
      Material._sprite = new Material({ vertex: 'sprite', fragment: name })
      Material._sprite.engOrigin(name, '')
    }
    return Material._sprite
  }

  /** The same program under the same name, with properties of its own. */
  variant(_owner: Renderable): Material {
    const variant = new Material(this.recipe)
    variant.engOrigin(this.name, this.nativeUrl)
    for (const [name, value] of this.engValues) variant.engValues.set(name, value)
    return variant
  }

  /** Unknown names are ignored. */
  setProperty(name: string, value: MaterialValue): void {
    if (this.recipe.properties?.[name] !== undefined) this.engValues.set(name, value)
  }
}

registerLoader('material', { type: Material, load: async ({ json }) => new Material(await json()) })
