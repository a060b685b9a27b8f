import { MaterialProgram } from '#platform/browser/draw/MaterialProgram'
import type { Material, MaterialRecipe } from '#platform/engine/render/Material'
import type { VertexKind } from '#platform/engine/render/vertex'

/** A material, with its switches at the time when it was set. Neighbours with an equal one share their draw calls. */
export interface Shading {
  batcherName: VertexKind
  material: Material
  program: MaterialProgram
}

/** Shader programs by recipe and switches, and shadings by material and switches. */
const programs = new WeakMap<MaterialRecipe, Map<string, MaterialProgram>>()
const shadings = new WeakMap<Material, Map<string, Shading>>()

/** null for the default material. */
export function shadingOf(material: Material): Shading | null {
  const { recipe, shader, engAlike } = material
  if (!shader) return null
  const switchedOn = Object.keys(recipe.defines ?? {}).filter((name) => material.isDefined(name))
  const key = switchedOn.join()
  const program = remember(programs, recipe, key, () => new MaterialProgram(recipe, shader.source, switchedOn))
  return remember(shadings, engAlike, key, () => ({ batcherName: recipe.vertex, material: engAlike, program }))
}

function remember<Owner extends object, Value>(store: WeakMap<Owner, Map<string, Value>>, owner: Owner, key: string, make: () => Value): Value {
  const values = store.get(owner) ?? new Map<string, Value>()
  const value = values.get(key) ?? make()
  store.set(owner, values.set(key, value))
  return value
}
