import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Renderable } from '#platform/engine/render/Renderable'
import { ShaderAsset } from '#platform/engine/render/ShaderAsset'
import { Texture } from '#platform/engine/render/Texture'
import type { VertexKind } from '#platform/engine/render/vertex'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

export type MaterialValue = number | ArrayLike<number> | Color | Vec2 | Texture

/** Describes a material: its shader program, the program's switches, and the first values of its properties. */
export interface MaterialRecipe {
  vertex: VertexKind
  /** Path of the shader in the material's bundle. */
  fragment: string
  defines?: Record<string, boolean>
  /** First values. "texture" stands for a texture, which is white until it is set. */
  properties?: Record<string, number | number[] | 'texture'>
}

export class Material extends Asset {
  /** Seconds, for animated shaders, which read it as `uTime`. */
  static time = 0
  private static sprite: Material | undefined

  private readonly values = new Map<string, Float32Array | Texture>()
  private readonly defines = new Map<string, boolean>()
  /** Set in variants only: the material whose values count where the variant has none, and the renderable that it was made for. */
  private base: Material | null = null
  private owner: Renderable | null = null

  constructor(
    readonly recipe: MaterialRecipe,
    readonly shader: ShaderAsset | null = null,
  ) {
    super()
  }

  /** The material of everything that has none of its own. */
  static builtin(name: '2d-sprite'): Material {
    if (!Material.sprite) {
      Material.sprite = new Material({ vertex: 'sprite', fragment: name })
      Material.sprite.engOrigin(name, '')
    }
    return Material.sprite
  }

  /** The same shader, for one renderable. Values that aren't set on the variant are those of this material, even if they change later. */
  variant(owner: Renderable): Material {
    const variant = new Material(this.recipe, this.shader)
    variant.engOrigin(this.name, this.nativeUrl)
    variant.base = this
    variant.owner = owner
    return variant
  }

  /** Numbers are copied. A colour becomes four numbers from 0 to 1. Unknown names and values of the wrong type are ignored. */
  setProperty(name: string, value: MaterialValue): void {
    const first = this.recipe.properties?.[name]
    if (first === undefined || (first === 'texture') !== value instanceof Texture) return
    const isFirstOwn = this.values.size === 0
    if (value instanceof Texture) this.values.set(name, value)
    else copyNumbers(value, this.numbers(name, first as number | number[]))
    if (isFirstOwn) this.owner?.refreshMaterial()
  }

  /** Turns a switch of the shader on or off. Renderables that have the material already keep the old program until it is set again. */
  define(name: string, on: boolean): void {
    if (this.recipe.defines?.[name] !== undefined) this.defines.set(name, on)
  }

  isDefined(name: string): boolean {
    return this.defines.get(name) ?? this.base?.isDefined(name) ?? this.recipe.defines?.[name] ?? false
  }

  /** null if the recipe's first value counts. */
  engValue(name: string): Float32Array | Texture | null {
    return this.values.get(name) ?? this.base?.engValue(name) ?? null
  }

  /** The material that has the values. Variants without values of their own share it, and are drawn together. */
  get engAlike(): Material {
    return this.base && this.values.size === 0 ? this.base.engAlike : this
  }

  private numbers(name: string, first: number | number[]): Float32Array {
    if (!this.values.has(name)) this.values.set(name, Float32Array.from([first].flat()))
    return this.values.get(name) as Float32Array
  }
}

/** Numbers that don't fit into `to` are ignored. */
function copyNumbers(value: Exclude<MaterialValue, Texture>, to: Float32Array): void {
  if (typeof value === 'number') to[0] = value
  else if (value instanceof Color) {
    to[0] = value.r / 255
    to[1] = value.g / 255
    to[2] = value.b / 255
    to[3] = value.a / 255
  } else if ('length' in value) for (let i = 0; i < value.length; i++) to[i] = value[i]
  else {
    to[0] = value.x
    to[1] = value.y
  }
}

registerLoader('material', {
  type: Material,
  async load({ json, need }) {
    const recipe: MaterialRecipe = await json()
    return new Material(recipe, await need(recipe.fragment, ShaderAsset))
  },
})
