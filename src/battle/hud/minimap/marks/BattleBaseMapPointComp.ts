import type { PositionComp } from '#battle/comps/PositionComp'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { MapScale } from '#battle/hud/minimap/BattleSmallMapComp'
import type { KillAvailableTips } from '#battle/hud/minimap/marks/noviceTips'
import { PointFacts, PointVisibility } from '#battle/hud/minimap/marks/PointVisibility'
import { sendToBack } from '#battle/hud/minimap/marks/stacking'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** View units that a point keeps from the edge. */
const MARGIN = 10
/** A human must be down for this long before the ghost is told that he can be eliminated. */
const KILL_TIP_DELAY_MS = 5000

/** Filled anew for each point, so that nothing is allocated. */
const facts = new PointFacts()

/** The point of a role on a view, with a fixed look. It finds its role by key in every tick, because a rebuilt battle makes the entities anew. */
export class BattleBaseMapPointComp extends FuiComponent {
  entityKey = ''
  protected readonly visibility = new PointVisibility()
  private isAtBack = false
  private killCheck: TimerId = 0
  private killTips: KillAvailableTips | null = null

  override onConstruct(): void {
    super.onConstruct()
    centred(this).visible = this.touchable = false
  }

  get role(): RoleEntity | undefined {
    const entity = CombatApi.creator.getEntity(this.entityKey)
    return entity?.isRole() ? entity : undefined
  }

  get roleType(): number {
    return this.role?.roleType ?? 0
  }

  setData(entity: CoreEntity): void {
    this.entityKey = entity.key
  }

  ecsUpdate(elapsed: number, scale: MapScale): void {
    const { role } = this
    const viewer = CombatApi.viewEntity
    if (role && !viewer) return
    if (role?.attributeComp.isDie) this.removeKillTips()
    // Hidden until the visibility system has checked a new role for the first time.
    this.visible = !!role && !!viewer && role.visibleComp.delayShowFrame <= 0 && this.visibility.update(gatherFacts(role, viewer), elapsed)
    if (role && viewer && this.visible) {
      this.updateLayer(role)
      this.updatePos(role.positionComp, scale)
      this.updateLook(role, viewer, elapsed)
    } else this.resetLook()
  }

  /** The role has been teleported. */
  flashPos(): void {
    this.visibility.flash()
  }

  endLinger(): void {
    this.visibility.endLinger()
  }

  /** With an entity, the check is only done if the entity is this point's. */
  checkKillAvailable(entity?: CoreEntity): void {
    if ((entity && entity.key !== this.entityKey) || !this.canBeEliminated()) return
    CombatApi.scope.cancel(this.killCheck)
    this.killCheck = CombatApi.scope.once(() => {
      if (GlobalValue.isInSettlement || !this.canBeEliminated()) return
      // A ghost who may not eliminate anybody yet is told later.
      if (hasRule(CombatApi.viewEntity, StatusDefine.STATUS_TYPE_NO_USE_KILL)) this.checkKillAvailable()
      else this.addKillTips()
    }, KILL_TIP_DELAY_MS)
  }

  override dispose(): void {
    CombatApi.scope.cancel(this.killCheck)
    this.removeKillTips()
    super.dispose()
  }

  protected updateLook(_role: RoleEntity, _viewer: CoreEntity, _elapsed: number): void {}

  protected resetLook(): void {}

  /** Puts an eliminated role's point below the others. Done once, because two of them would otherwise swap places in every tick. */
  private updateLayer({ attributeComp: { isDie } }: RoleEntity): void {
    if (isDie && !this.isAtBack) sendToBack(this)
    this.isAtBack = isDie
  }

  private updatePos({ sceneX, sceneY }: PositionComp, { curScaleX, curScaleY }: MapScale): void {
    const box = this.parent
    const x = sceneX * curScaleX
    const y = sceneY * curScaleY
    if (box) this.setPosition(Math.max(MARGIN, Math.min(x, box.width - MARGIN)), Math.max(MARGIN, Math.min(y, box.height - MARGIN)))
    if (this.killTips?.parent) this.killTips.follow(this)
  }

  private canBeEliminated(): boolean {
    const attributes = this.role?.attributeComp
    return !!attributes?.hurtInfloor && attributes.FiveElements !== 0 && attributes.FiveElements === CombatApi.battleProxy.getCurKillFiveElem()
  }

  private addKillTips(): void {
    if (this.killTips && !this.killTips.isDisposed) return
    this.killTips = createBattleUi<KillAvailableTips>('KillAvailableTips')
    if (!this.killTips) return
    this.killTips.setTxt(CombatDefine.FIVE_NAME[CombatApi.battleProxy.getCurKillFiveElem()])
    this.killTips.follow(this)
    CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.addChild(this.killTips)
  }

  private removeKillTips(): void {
    this.killTips?.dispose()
    this.killTips = null
  }
}

function gatherFacts({ key, camp, visibleComp, statusComp, attributeComp }: RoleEntity, viewer: CoreEntity): PointFacts {
  const isOpponent = camp !== viewer.camp
  facts.hasStarted = GlobalValue.gameStart
  facts.isViewer = key === viewer.key
  facts.isSeen = visibleComp.visible
  facts.isRevealed = visibleComp.getShowInSmallMap(viewer.ownerBattleUserId) || CombatDefine.myResBool.value
  facts.isOffMap = isOpponent && statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_SMALLMAP_HIDE_BY_DIF_CAMP)
  facts.isStealthy =
    statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE) || (isOpponent && statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE_CAMP))
  facts.isSpirit = statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
  facts.isDown = attributeComp.hurtInfloor
  facts.isViewerDown = viewer.attributeComp?.hurtInfloor ?? false
  return facts
}
