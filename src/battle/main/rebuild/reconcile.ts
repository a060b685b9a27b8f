import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleTime } from '#common/BattleTime'
import { guard } from '#platform/engine/current'

/** A list of a snapshot: a missing one is empty, and it may have holes. */
export type Entries<Entry> = readonly (Entry | null | undefined)[] | null | undefined

/** How one kind of entity follows its entries. */
export interface EntityKind<Entry> {
  /** Entities of these types go when the snapshot no longer lists them. */
  types: number[]
  keyOf(entry: Entry): Id
  /** Nothing for what this viewer doesn't get to see. */
  create(entry: Entry): CoreEntity | null | undefined
  /** Runs for an entity that has just been created, too. */
  update(entity: CoreEntity, entry: Entry): void
  beforeRemoval?(key: string): void
}

/** ms; what ends sooner than this is not shown again. */
const ALMOST_OVER = 100

/** An entry that can't be read is reported, and the others still count. */
export function forEachEntry<Entry>(entries: Entries<Entry>, apply: (entry: Entry) => void): void {
  for (const entry of entries ?? []) if (entry) guard(apply, null, entry)
}

export function reconcile<Entry>(entries: Entries<Entry>, kind: EntityKind<Entry>): void {
  const { creator } = CombatApi
  const unlisted = new Set(creator.getEntitysByTypeList(kind.types).map((entity) => entity.key))
  forEachEntry(entries, (entry) => {
    const key = String(kind.keyOf(entry))
    unlisted.delete(key)
    const entity = creator.getEntity(key) ?? kind.create(entry)
    if (entity) kind.update(entity, entry)
  })
  for (const key of [...unlisted].reverse()) {
    kind.beforeRemoval?.(key)
    creator.removeEntityByGroup(key)
  }
}

export function stillLasts(endTime: number): boolean {
  return endTime - BattleTime.inst.passedTime > ALMOST_OVER
}

/** How far something with these battle times is now, in percent. */
export function progressOf(startTime: number, endTime: number): number {
  return endTime > startTime ? Math.min(100, ((BattleTime.inst.passedTime - startTime) / (endTime - startTime)) * 100) : 100
}
