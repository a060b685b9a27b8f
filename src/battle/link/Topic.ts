import { CombatApi } from '#battle/context/CombatApi'
import type { BattlePushes, PushName } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EntityWith, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BattleServerMgr } from '#battle/link/BattleServerMgr'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BattleProxy } from '#battle/model/BattleProxy'
import type { Creator } from '#battle/world/Creator'

/** Each takes the body of its own push. */
export type Taker = (body: never) => void

export type Body<Name extends PushName> = BattlePushes[Name]

/** A family of pushes and requests. A member named `$` and a push's name takes that push. */
export abstract class Topic {
  constructor(protected readonly link: BattleServerMgr) {}

  takers(): [PushName, Taker][] {
    const members = this as unknown as Record<string, Taker>
    const names = [...Object.keys(this), ...Object.getOwnPropertyNames(Object.getPrototypeOf(this))]
    return names.filter((name) => name.startsWith('$')).map((name) => [name.slice(1) as PushName, members[name].bind(this)])
  }

  /** Frames are only played in a battle that has been built, so their pushes find both. */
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

  /** undefined for the effect id 0, by which rows say that there is none. */
  protected effectOn(source: CoreEntity, effectId: number | undefined): CoreEntity | undefined {
    return effectId && effectId > 0 ? this.creator.createEffect(effectId, { source }) : undefined
  }
}
