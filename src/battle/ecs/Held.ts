import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/** Keeps an entity across frames. When that is removed, `entity` is undefined, even if the pool has used the object for another entity. */
export class Held<Entity extends CoreEntity = CoreEntity> {
  private kept: Entity | undefined
  private hashCode = ''

  constructor(entity?: Entity | null) {
    this.hold(entity)
  }

  get entity(): Entity | undefined {
    return this.kept?.isAlive && this.kept.hashCode === this.hashCode ? this.kept : undefined
  }

  hold(entity: Entity | null | undefined): Entity | undefined {
    this.kept = entity ?? undefined
    this.hashCode = entity?.hashCode ?? ''
    return this.kept
  }

  /** For a `Held` of a pooled component. */
  reset(): void {
    this.hold(undefined)
  }

  /** Removes the entity from the battle. */
  remove(): void {
    const { entity } = this
    this.hold(undefined)
    if (entity) CombatApi.creator.removeEntity(entity)
  }
}
