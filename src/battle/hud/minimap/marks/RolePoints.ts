import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { BattleBaseMapPointComp } from '#battle/hud/minimap/marks/BattleBaseMapPointComp'
import { isBronzeGhost } from '#battle/hud/minimap/marks/noviceTips'
import { bringToFront } from '#battle/hud/minimap/marks/stacking'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** By `smallMapShowType` of the instance row and by role type. */
const POINT_ITEMS: Record<number, Record<number, string | undefined> | undefined> = {
  1: { [RoleType.HUMAN]: 'RolePointUI', [RoleType.GHOST]: 'GhostPointUI' },
  2: { [RoleType.HUMAN]: 'RolePointUI', [RoleType.GHOST]: 'RolePointUI' },
}

/** The points of the roles on one view. */
export class RolePoints {
  /** The point of the player, or of the player he watches, which clears the fog. */
  mine: BattleBaseMapPointComp | undefined
  private readonly points: BattleBaseMapPointComp[] = []
  private frontTeammate: BattleBaseMapPointComp | undefined
  private frontOpponent: BattleBaseMapPointComp | undefined

  constructor(private readonly view: BattleSmallMapComp) {}

  find(key: string | undefined): BattleBaseMapPointComp | undefined {
    return this.points.find((point) => point.entityKey === key)
  }

  /** Without an item name, the point is the one that the battle gives to that kind of role. */
  create(resName: string | null | undefined, entity: CoreEntity | null | undefined): void {
    if (!entity || this.find(entity.key)) return
    const showType = CombatApi.battleProxy.instanceTypeData?.smallMapShowType ?? 0
    const item = resName || POINT_ITEMS[showType]?.[entity.roleType]
    const made = item && createBattleUi<FuiComponent>(item)
    if (!made) return
    const point = made instanceof BattleBaseMapPointComp ? made : pointAround(made)
    point.setData(entity)
    this.points.push((resName ? this.view.otherBox : this.boxOf(entity)).addChild(point))
    this.frontTeammate = this.frontOpponent = undefined
    const isMine = String(entity.attributeComp?.userID) === CombatApi.battleProxy.getMyRoleInfo()?.userID
    if (isMine && !resName && showType === 1) this.mine ??= point
  }

  remove(key: string): void {
    const point = this.find(key)
    if (!point) return
    this.points.splice(this.points.indexOf(point), 1)
    if (point === this.mine) this.mine = undefined
    point.dispose()
  }

  /** The player follows another hero now. */
  followViewer(): void {
    if (this.mine) this.mine = this.find(CombatApi.viewEntity?.key) ?? this.mine
  }

  /** The points aren't updated while the view is closed. Otherwise those that have just left the sight would be shown again when it opens. */
  endLinger(): void {
    for (const point of this.points) point.endLinger()
  }

  update(elapsed: number): void {
    for (let i = 0; i < this.points.length; i++) this.points[i].ecsUpdate(elapsed, this.view)
    const viewer = CombatApi.viewEntity
    if (!viewer) return
    this.frontTeammate = this.bringWeakestToFront(viewer, true, this.frontTeammate)
    this.frontOpponent = this.bringWeakestToFront(viewer, false, this.frontOpponent)
  }

  /** Tells a new ghost player whom he can eliminate: this role, or any. */
  checkKillAvailable(entity?: CoreEntity): void {
    if (!GlobalValue.isInSettlement && isBronzeGhost()) for (const point of this.points) point.checkKillAvailable(entity)
  }

  private boxOf({ camp }: CoreEntity): FuiComponent {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    return me ? this.view.getChild(me.camp === camp ? 'roleSameCompBox' : 'roleDiffCompBox') : this.view.otherBox
  }

  /** Where points overlap, the standing role with the fewest hit points is on top. */
  private bringWeakestToFront(viewer: CoreEntity, ofOwnCamp: boolean, current: BattleBaseMapPointComp | undefined): BattleBaseMapPointComp | undefined {
    let weakest: BattleBaseMapPointComp | undefined
    let leastHp = Infinity
    for (let i = 0; i < this.points.length; i++) {
      const point = this.points[i]
      const { role } = point
      if (!role || role.ownerBattleUserId === viewer.ownerBattleUserId || (role.camp === viewer.camp) !== ofOwnCamp) continue
      const { hp } = role.attributeComp
      if (hp <= 0 || hp >= leastHp) continue
      weakest = point
      leastHp = hp
    }
    if (weakest && weakest !== current) bringToFront(weakest)
    return weakest
  }
}

/** A role's row may name any item of the package. */
function pointAround(sign: FuiComponent): BattleBaseMapPointComp {
  const point = new BattleBaseMapPointComp()
  point.onConstruct()
  point.addChild(centred(sign))
  return point
}
