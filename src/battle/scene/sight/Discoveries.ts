import type { ViewNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { LOST } from '#net/reply'

/** What happens when something is seen for the first time. */
export class Discoveries {
  /** Keys of the tutorial items whose report the server hasn't answered yet. */
  private readonly reportsInFlight = new Set<string>()

  /** Tells the server. Coffers, altars and escape doors stay in view from now on. */
  report({ entity, viewComp }: ViewNode, { ownerBattleUserId }: CoreEntity): void {
    const { battleProxy, link } = CombatApi
    this.reportKeyItem(entity)
    if (entity.type === EntityType.CofferBox || entity.subType === EntitySubType.GongStation) {
      viewComp.enable = false
      battleProxy.setCofferInView(ownerBattleUserId, entity.key, true)
      if (entity.type === EntityType.CofferBox) link.requests.recordColor({ boxId: entity.key })
    } else if (entity.subType === EntitySubType.EscapeDoor) {
      viewComp.enable = false
      battleProxy.setEscapeDoorInView(ownerBattleUserId, entity.key)
      link.requests.recordEscapeDoor({ boxId: entity.key })
    }
  }

  reportKeyItem({ type, key, itemComp }: CoreEntity): void {
    if (type === EntityType.Item && itemComp?.tyroItem && !itemComp.tyroItemSeeFlag && !this.reportsInFlight.has(key)) this.sendKeyItem(key)
  }

  private sendKeyItem(key: string): void {
    this.reportsInFlight.add(key)
    CombatApi.link.requests.seeKeyItem(key, ({ code }) => {
      this.reportsInFlight.delete(key)
      const item = CombatApi.creator.getEntity(key)?.itemComp
      // A report that was lost is sent again while the item is in view.
      if (item) item.tyroItemSeeFlag = code !== LOST
    })
  }
}
