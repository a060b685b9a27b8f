/*
 * Watches the targets that are pending in an entity's `GuideComp`: a rectangle, another entity to
 * approach and a point with a radius. Each target is cleared before its notification is sent, so
 * it is reported once and a listener can set the next one at once. In ghost battles, a countdown
 * in the same component runs along and ends by requesting a GUI element.
 */
import { GuideComp } from '#battle/comps/GuideComp'
import { RenderNode } from '#battle/comps/nodes'
import { PositionComp } from '#battle/comps/PositionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { EntityType } from '#battle/define/EntityType'
import { CompNode } from '#battle/ecs/CompNode'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'

/**
 * Pairs the guide data with the position that it is compared with.
 */
export class GuideNode extends CompNode {
  guideComp!: GuideComp
  positionComp!: PositionComp

  getDefine() {
    return { guideComp: GuideComp, positionComp: PositionComp }
  }
}

type Road = NonNullable<GuideComp['roadData']>

const { facade } = CombatApi

/** Notifies the tutorial when the player's hero has reached a target. Offers to skip the fight if the ghost needs a long time. */
export class GuideSystem extends NodeSystem<GuideNode> {
  protected readonly nodeClass = GuideNode

  protected updateNode(node: GuideNode, elapsedMs: number): void {
    if (CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST) this.doGhostSkin(node.guideComp, elapsedMs)
    this.checkGuideArea(node)
    this.checkFindRoad(node)
    this.checkGuidePointDistance(node)
  }

  private doGhostSkin(guide: GuideComp, elapsedMs: number): void {
    // NaN means that the time hasn't been read yet. The table gives seconds: 5 becomes 5000 ms. A
    // missing entry gives 0, which turns the offer off.
    if (Number.isNaN(guide.ghostSkinTime)) guide.ghostSkinTime = 1000 * (GhostGuideConfig.inst.getTypeData(0, false)?.args?.skinTime ?? 0)
    // Also stops the countdown after it has run out, so the offer is made once.
    if (guide.ghostSkinTime <= 0) return
    guide.ghostSkinTime -= elapsedMs
    if (guide.ghostSkinTime <= 0) facade.sendNotification(MainNotes.GUIDE_CREATE_GUI, { name: 'ghostSkinComp', posY: 0, posX: 0 })
  }

  private checkGuideArea({ entity, guideComp: guide, positionComp: { sceneX: x, sceneY: y } }: GuideNode): void {
    const area = guide.guideArea
    // The borders don't count as inside: with `posX` 100 and `width` 50, x has to be above 100 and
    // below 150.
    if (!area || x <= area.posX || x >= area.posX + area.width || y <= area.posY || y >= area.posY + area.height) return
    guide.guideArea = null
    facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE_POINT, entity)
    facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE_AREA, entity)
  }

  private checkFindRoad({ guideComp: guide, positionComp: position }: GuideNode): void {
    const road = guide.roadData
    const target = road && this.targetOf(road)
    // While no entity matches, the road stays pending and is tried again at the next update.
    if (!target || CombatMath.getDistance(position, target.positionComp) >= road.distance) return
    guide.roadData = null
    facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE_POINT, target)
  }

  private checkGuidePointDistance({ entity, guideComp: guide, positionComp: { sceneX: x, sceneY: y } }: GuideNode): void {
    const point = guide.guidePointDiatance
    // `distance` is already squared, which saves the root. With 10000, a hero 60 and 80 away gives
    // 3600 + 6400 = 10000 and isn't there yet; it has to be nearer than 100.
    if (!point || (point.posX - x) ** 2 + (point.posY - y) ** 2 >= point.distance) return
    guide.guidePointDiatance = null
    facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE_POINT, entity)
  }

  /**
   * Returns the first match in the list of rendered entities.
   */
  private targetOf(road: Road): CoreEntity | undefined {
    for (let node = this.getNodeList(RenderNode).head; node; node = node.next) {
      const { entity } = node
      // If the road has a `subType`, its `type` is ignored.
      if (road.subType === undefined ? entity.type !== road.type : entity.subType !== road.subType) continue
      // Coffers are told apart by colour, other entities by guide uid.
      if (entity.type === EntityType.CofferBox ? entity.boxComp?.color === road.color : entity.guideUid === road.guideUid) return entity
    }
    return undefined
  }
}
