import type { TestBattle } from '#app/battles/testing'
import { ScriptComp } from '#battle/comps/ScriptComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { ScriptSystem } from '#battle/world/systems/ScriptSystem'
import type { ScriptRef } from '#tables/ScriptRef'

/** What the walk through all scripts must know of one. Whatever is left out comes from the first sample cell that names it. */
export interface ScriptCase {
  param?: unknown
  /** 'effect' is a new one that follows the hero; `element` is a row of the table of scene elements. */
  on?: 'hero' | 'ghost' | 'effect' | 'box' | 'coffer' | { element: number }
  exData?: (battle: TestBattle) => unknown
  /** Why something stays after the script on purpose. */
  leaves?: string
}

/** The export `cases` of a family's `testing.ts`. */
export type ScriptCases = Record<string, ScriptCase>

/** Rows of the sample: an endless effect that follows its source with an alpha of its own, and one that plays once. */
export const HALO = 3051
export const BURST = 20_101

export function attach(entity: CoreEntity, name: string, param: unknown = null, exData: unknown = {}): void {
  const scripts = entity.scriptComp ?? entity.addComponent(CombatApi.creator.getComp(ScriptComp))
  scripts.addScript({ name, param } as ScriptRef, exData)
}

/** Runs only the scripts, while the rest of the battle stands still. */
export function slices(count = 1, sliceMs = 34): void {
  for (let i = 0; i < count; i++) CombatApi.creator.getSystem(ScriptSystem)?.update(sliceMs)
}

export function makeEffect(id: number, record: object): EffectEntity {
  return CombatApi.creator.createEffect(id, record)!
}

export function effectsOf(id: number): EffectEntity[] {
  return CombatApi.creator.getEntityList().filter((entity): entity is EffectEntity => entity.effectComp?.typeData.id === id)
}
