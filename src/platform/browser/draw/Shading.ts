import { MaterialProgram } from '#platform/browser/draw/MaterialProgram'
import type { Material, MaterialRecipe } from '#platform/engine/render/Material'
import type { VertexKind } from '#platform/engine/render/vertex'

/** A material with its switches as they stood when a face took it. Neighbours with the same one share their draw calls. */
export interface Shading {
  batcherName: VertexKind
  material: Material
  program: MaterialProgram
}

/** Programs by recipe, materials by themselves, and both by the switches that are on. */
const programs = new WeakMap<MaterialRecipe, Map<string, MaterialProgram>>()
const shadings = new WeakMap<Material, Map<string, Shading>>()

/** null for one that draws the plain picture. */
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
