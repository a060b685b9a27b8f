/*
 * Chooses the look and the label of a human's point on a map. The base class calls updateLook only
 * in ticks in which the point is visible. The look is settled first, by the first rule that fits,
 * and the label then depends on it. The one state kept between ticks is the countdown that lets a
 * ghost's mark outlast its status for a moment.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LabelledMapPointComp } from '#battle/hud/minimap/marks/LabelledMapPointComp'
import { viewerKnowsElement } from '#battle/hud/pieces/elements'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { selectPage } from '#widgets/selectPage'

/** Pages of the controller "type". */
enum HumanLook {
  /**
   * The values are used directly as page indices, so their order must match the pages of the
   * controller.
   */
  NONE,
  VIEWER,
  TEAMMATE,
  OPPONENT,
  ELIMINATED,
  BEING_RESCUED,
  MARKED,
  DOWNED,
}

/**
 * Three minutes, counted from the role's overTime.
 */
const ELIMINATED_SHOWN_MS = 180_000
/** The point looks marked for this long after the ghost's mark has ended. */
const MARK_EXTENSION_MS = 100

export class BattleRoleMapPointComp extends LabelledMapPointComp {
  /** ms for which the point still looks marked although the ghost's mark has ended; null while the mark lasts. */
  private markTimeLeft: number | null = null

  protected override updateLook(role: RoleEntity, viewer: CoreEntity, elapsed: number): void {
    const look = this.lookOf(role, viewer, elapsed)
    this.look.selectedIndex = look
    if (look === HumanLook.DOWNED && CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND) {
      // The downed look has a page of its own for roles outside the viewer's camp.
      selectPage(this.getChild<FuiLoader>('typeLoader').component, 'c1', viewer.camp !== role.camp)
    }
    this.setLabTxt(hasLabel(role, look) ? labelOf(role) : '')
  }

  /**
   * The order decides between rules that hold together: elimination beats being down, and being
   * down beats the ghost's mark. Camp matters last.
   */
  private lookOf(role: RoleEntity, viewer: CoreEntity, elapsed: number): HumanLook {
    const { controlEntity, battleProxy } = CombatApi
    const { isDie, overTime, hurtInfloor, isRescueing } = role.attributeComp
    if (!controlEntity) return HumanLook.NONE
    // An overTime of 0 sets no limit. With an overTime of 20,000 the point looks eliminated until
    // passedTime exceeds 200,000, and then changes to NONE.
    if (isDie) return overTime === 0 || overTime + ELIMINATED_SHOWN_MS >= passedTime() ? HumanLook.ELIMINATED : HumanLook.NONE
    if (hurtInfloor && battleProxy.instanceTypeData?.infloorMapPointShow && role !== controlEntity) return HumanLook.DOWNED
    if (hurtInfloor && isRescueing && role.camp === controlEntity.camp) return HumanLook.BEING_RESCUED

    // Once the battle is being settled, everybody sees the points as a ghost does.
    const seesAsGhost = controlEntity.roleType === RoleType.GHOST || GlobalValue.isInSettlement
    if (seesAsGhost && this.isMarked(role, elapsed)) return HumanLook.MARKED
    if (role === viewer) return HumanLook.VIEWER
    return role.camp === viewer.camp || (seesAsGhost && battleProxy.instanceTypeData?.smallMapShowType === 1) ? HumanLook.TEAMMATE : HumanLook.OPPONENT
  }

  private isMarked({ statusComp }: RoleEntity, elapsed: number): boolean {
    if (statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_HUMAN_MAP_POINT_ORANGE)) {
      this.markTimeLeft = null
      return true
    }
    // The first tick after the mark only starts the countdown and ends the linger. With ticks of
    // 40 ms the rest goes 100, 60, 20, -20, so the point looks marked for three ticks and then
    // stops.
    if (this.markTimeLeft === null) {
      this.markTimeLeft = MARK_EXTENSION_MS
      this.visibility.endLinger()
    } else this.markTimeLeft -= elapsed
    return this.markTimeLeft > 0
  }
}

/**
 * A marked human is labelled only while in view, so that the mark alone doesn't tell the ghost who
 * it is.
 */
function hasLabel({ attributeComp, viewVisibleComp }: RoleEntity, look: HumanLook): boolean {
  if (attributeComp.isDie || look === HumanLook.OPPONENT || look === HumanLook.DOWNED) return false
  return look !== HumanLook.MARKED || viewVisibleComp.isInView
}

/** The role's element once the viewer knows it, else its seat. */
function labelOf({ attributeComp, ownerBattleUserId }: RoleEntity): string | number {
  const { FiveElements: element, index } = attributeComp
  // Element 0 counts as unknown, so such a role is labelled with its seat index.
  const isKnown = element && (attributeComp.isElementExposed || viewerKnowsElement(attributeComp, ownerBattleUserId))
  return isKnown ? CombatDefine.FIVE_NAME[element] : index
}

bindToBattleUi(BattleRoleMapPointComp, BATTLE_UI, 'RolePointUI')
