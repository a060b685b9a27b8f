/*
 * Looks entities up by their full key or by a leading part of it that ends just before a
 * separator. Adding and removing derive the groups from the key in the same way, so an entity has
 * to be removed under the key it was added with, otherwise its entries stay in both maps.
 */
import { EcsDefine } from '#battle/define/EcsDefine'

/** Finds entities by key and by group. Keys need not be unique. "15&7&2" belongs to the groups "15" and "15&7". */
export class EntityIndex<Entity> {
  private readonly byKey = new Map<string, Entity[]>()
  private readonly byGroup = new Map<string, Entity[]>()

  first(key: string): Entity | undefined {
    return this.byKey.get(key)?.[0]
  }

  /** A new list. */
  withKey(key: string): Entity[] {
    return [...(this.byKey.get(key) ?? [])]
  }

  /** A new list. */
  membersOf(group: string): Entity[] {
    return [...(this.byGroup.get(group) ?? [])]
  }

  add(key: string, entity: Entity): void {
    addTo(this.byKey, key, entity)
    for (const group of groupsOf(key)) addTo(this.byGroup, group, entity)
  }

  remove(key: string, entity: Entity): void {
    removeFrom(this.byKey, key, entity)
    for (const group of groupsOf(key)) removeFrom(this.byGroup, group, entity)
  }
}

/**
 * The full key is not among its own groups, so a key without a separator has none.
 */
function groupsOf(key: string): string[] {
  const groups: string[] = []
  for (let at = key.indexOf(EcsDefine.SUB_SPLITE); at >= 0; at = key.indexOf(EcsDefine.SUB_SPLITE, at + 1)) groups.push(key.slice(0, at))
  return groups
}

function addTo<Entity>(index: Map<string, Entity[]>, name: string, entity: Entity): void {
  index.set(name, [...(index.get(name) ?? []), entity])
}

function removeFrom<Entity>(index: Map<string, Entity[]>, name: string, entity: Entity): void {
  const others = index.get(name)?.filter((other) => other !== entity)
  // A name without entities leaves the map, so that used-up keys do not pile up.
  if (others?.length) index.set(name, others)
  else index.delete(name)
}
