import { CombatApi } from '#battle/context/CombatApi'
import type { BattlePushes, PushName } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BattleServerMgr } from '#battle/link/BattleServerMgr'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BattleProxy } from '#battle/model/BattleProxy'
import type { Creator } from '#battle/world/Creator'

/** Gets the body of its push. */
export type PushHandler = (body: never) => void

export type Body<Name extends PushName> = BattlePushes[Name]

/** A group of related pushes and requests. A member that is named `$` and a push's name handles that push. */
export abstract class Topic {
  constructor(protected readonly link: BattleServerMgr) {}

  pushHandlers(): [PushName, PushHandler][] {
    const members = this as unknown as Record<string, PushHandler>
    const names = [...Object.keys(this), ...Object.getOwnPropertyNames(Object.getPrototypeOf(this))]
    return names.filter((name) => name.startsWith('$')).map((name) => [name.slice(1) as PushName, members[name].bind(this)])
  }

  /** Always there when a push is handled, because frames are only played once the battle has been built. */
  protected get creator(): Creator {
    return this.link.m_pCreator!
  }

  protected get model(): BattleProxy {
    return CombatApi.battleProxy
  }

  /** A missing entity isn't reported: the ghost's client makes no boxes and items, and some effects aren't shown to every viewer. */
  protected entity(key: Id | null | undefined): CoreEntity | undefined {
    return this.link.m_pCreator?.getEntity(key)
  }

  protected entityWith<Field extends keyof CoreEntity>(key: Id, component: Field): EntityWith<Field> | undefined {
    const entity = this.entity(key)
    return entity?.[component] ? (entity as EntityWith<Field>) : undefined
  }

  /** Every client has every hero, so a missing one is reported. */
  protected hero(key: Id | null | undefined): RoleEntity | undefined {
    const entity = this.entity(key)
    if (entity?.isRole()) return entity
    if (key) console.warn('找不到玩家', key)
  }

  protected heroOfUser(userId: Id): RoleEntity | undefined {
    return this.hero(this.model.getRoleInfo(userId)?.heroUid)
  }

  protected bagItem(userId: Id, itemUid: Id | undefined): BagItemInfo | undefined {
    return this.model.getRoleInfo(userId)?.getItemByUid(itemUid)
  }

  /** Rows use the effect id 0 for "none". */
  protected effectOn(source: CoreEntity, effectId: number | undefined): CoreEntity | undefined {
    return effectId && effectId > 0 ? this.creator.createEffect(effectId, { source }) : undefined
  }
}
