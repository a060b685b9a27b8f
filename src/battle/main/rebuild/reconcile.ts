import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { guard } from '#platform/engine/current'

/** A list in a snapshot. It may be missing, and it may have empty entries. */
export type Entries<Entry> = readonly (Entry | null | undefined)[] | null | undefined

/** How one kind of entity is updated from the entries of a snapshot. */
export interface EntityKind<Entry> {
  /** Entities of these types are removed if the snapshot doesn't contain them. */
  types: number[]
  keyOf(entry: Entry): Id
  /** Returns nothing for entities that don't exist for this viewer. */
  create(entry: Entry): CoreEntity | null | undefined
  /** Also called for new entities. */
  update(entity: CoreEntity, entry: Entry): void
  beforeRemoval?(key: string): void
}

/** An error in one entry is reported and doesn't stop the others. */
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
