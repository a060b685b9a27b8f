import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Renderable } from '#platform/engine/render/Renderable'
import { ShaderAsset } from '#platform/engine/render/ShaderAsset'
import { Texture } from '#platform/engine/render/Texture'
import type { VertexKind } from '#platform/engine/render/vertex'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

export type MaterialValue = number | ArrayLike<number> | Color | Vec2 | Texture

/** Which program draws a picture, with which switches and first values. */
export interface MaterialRecipe {
  vertex: VertexKind
  /** Path of the program in the material's bundle. */
  fragment: string
  defines?: Record<string, boolean>
  /** Numbers, lists of numbers, or "texture" for one that is white until it is set. */
  properties?: Record<string, number | number[] | 'texture'>
}

export class Material extends Asset {
  /** Seconds, for programs that move by themselves; they read it as `uTime`. */
  static time = 0
  private static sprite: Material | undefined

  private readonly values = new Map<string, Float32Array | Texture>()
  private readonly defines = new Map<string, boolean>()
  /** Only in a variant: the material that gives all values which the variant doesn't set, and the renderable that the variant was made for. */
  private base: Material | null = null
  private owner: Renderable | null = null

  /** Without a shader it draws the plain picture. */
  constructor(
    readonly recipe: MaterialRecipe,
    readonly shader: ShaderAsset | null = null,
  ) {
    super()
  }

  /** What draws everything that has no material of its own. */
  static builtin(name: '2d-sprite'): Material {
    if (!Material.sprite) {
      Material.sprite = new Material({ vertex: 'sprite', fragment: name })
      Material.sprite.engOrigin(name, '')
    }
    return Material.sprite
  }

  /** The same program under the same name. What is not set on the variant follows this material, later changes too. */
  variant(owner: Renderable): Material {
    const variant = new Material(this.recipe, this.shader)
    variant.engOrigin(this.name, this.nativeUrl)
    variant.base = this
    variant.owner = owner
    return variant
  }

  /** Numbers are copied, a colour as four from 0 to 1. Unknown names and values of the wrong kind are ignored. */
  setProperty(name: string, value: MaterialValue): void {
    const first = this.recipe.properties?.[name]
    if (first === undefined || (first === 'texture') !== value instanceof Texture) return
    const isFirstOwn = this.values.size === 0
    if (value instanceof Texture) this.values.set(name, value)
    else copyNumbers(value, this.numbers(name, first as number | number[]))
    if (isFirstOwn) this.owner?.refreshMaterial()
  }

  /** A switch of the program; a renderable takes it up when the material is set again. */
  define(name: string, on: boolean): void {
    if (this.recipe.defines?.[name] !== undefined) this.defines.set(name, on)
  }

  isDefined(name: string): boolean {
    return this.defines.get(name) ?? this.base?.isDefined(name) ?? this.recipe.defines?.[name] ?? false
  }

  /** null: the recipe's first value holds. */
  engValue(name: string): Float32Array | Texture | null {
    return this.values.get(name) ?? this.base?.engValue(name) ?? null
  }

  /** The material whose values these are: variants without any of their own are drawn together. */
  get engAlike(): Material {
    return this.base && this.values.size === 0 ? this.base.engAlike : this
  }

  private numbers(name: string, first: number | number[]): Float32Array {
    if (!this.values.has(name)) this.values.set(name, Float32Array.from([first].flat()))
    return this.values.get(name) as Float32Array
  }
}

/** What has no room in `to` is dropped, as typed arrays do. */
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
