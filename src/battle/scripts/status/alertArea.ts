/** A ring around a role that reveals the humans inside it. It gets larger with each eliminated human. */

import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { getSoundIdBySkin } from '#battle/context/variants'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { EffectEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { OwnSound } from '#battle/scripts/OwnSound'
import { skeletonOf } from '#battle/scripts/pointing'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import { RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { StatusDefine } from '#common/define/StatusDefine'

interface AlertParam {
  /**
   * Not squared, unlike the distance of some role scripts. It is the radius while no human is
   * eliminated.
   */
  distance: number
  /** `distance` is increased by this many per cent for each eliminated human. */
  percent: number
  /** The ring while nobody is inside, and while somebody is. */
  start_effect_id: number
  end_effect_id: number
}

/** By the number of eliminated humans. */
const RING_ANIMATIONS = ['loop0', 'loop1', 'loop2', 'loop3', 'loop4']
/**
 * Reveals are noted under the bearer's user id and this mark, so they have to be taken back with
 * the same pair.
 */
const MARK = CombatDefine.SCENE_SHOW_BY_SCRIPT_2001

/**
 * Each step looks at all roles first, then sets the bell, the bearer's `humanScope` and the two
 * rings by whether a human was found inside. The rings are created once and held until the
 * release.
 */
class status_2001 extends StatusScript<AlertParam> {
  private readonly calmRing = new Held<EffectEntity>()
  private readonly alarmRing = new Held<EffectEntity>()
  private readonly bell = new OwnSound()
  private bellId: string | number = SoundEnum.Lingdan
  private dieNum = 0

  /**
   * With a distance of 200 and 10 per cent, three eliminated humans give 200 * 1.3 = 260.
   */
  private get radius(): number {
    return this.m_pParam.distance * (1 + (this.dieNum * this.m_pParam.percent) / 100)
  }

  private get isDisguised(): boolean {
    return this.m_pEntity.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG)
  }

  private get isViewersOwn(): boolean {
    return isViewedUser(this.m_pEntity.ownerBattleUserId)
  }

  protected override start(): boolean {
    this.bellId = getSoundIdBySkin(this.m_pEntity.attributeComp, SoundEnum.Lingdan)
    return false
  }

  protected override step(): boolean {
    const viewer = CombatApi.viewEntity
    if (!viewer) return false
    const bearer = this.m_pEntity
    let isAlarmed = false
    let hearsBell = false
    // The loop doesn't stop at the first human found, because `watch` also updates the reveal mark
    // of each role.
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) {
      if (!this.watch(node.entity)) continue
      isAlarmed = true
      // The bell is for the bearer and for the humans inside, so other viewers don't hear it even
      // during an alarm.
      hearsBell ||= viewer === bearer || viewer === node.entity
    }
    bearer.attributeComp.humanScope = isAlarmed ? this.radius : 0
    if (hearsBell) this.bell.keep(this.bellId)
    else this.bell.stop()

    // A disguised bearer would be given away by the ring, so only its own camp sees it then.
    const showsRing = !this.isDisguised || viewer.camp === bearer.camp
    // Has to come before the rings, whose animation depends on the count. The humans above were
    // still checked with the previous radius, so a larger one applies from the next step.
    this.countEliminated()
    this.showRing(this.calmRing, this.m_pParam.start_effect_id, showsRing && !isAlarmed)
    this.showRing(this.alarmRing, this.m_pParam.end_effect_id, showsRing && isAlarmed)
    return false
  }

  protected override release(): void {
    const { ownerBattleUserId, attributeComp } = this.m_pEntity
    this.bell.stop()
    this.calmRing.remove()
    this.alarmRing.remove()
    // Goes through all roles, since `watch` leaves the marks of humans who are down as they were.
    for (const role of this.m_pCreator.getRoleEntitys()) role.visibleComp.delShowInScene(ownerBattleUserId, MARK)
    attributeComp.humanScope = 0
  }

  /** Returns whether the role is a human inside the ring. Humans who go down stay revealed or hidden, as they were. */
  private watch(role: RoleEntity): boolean {
    if (role.subType !== EntitySubType.Hum || role.attributeComp.hurtInfloor) return false
    const player = this.m_pEntity.ownerBattleUserId
    const isInside = this.notices(role) && this.reaches(role)
    // The mark is also deleted when the viewer no longer follows the bearer, so the reveal doesn't
    // outlast a change of view.
    if (isInside && this.isViewersOwn) role.visibleComp.addShowInScene(player, MARK)
    else role.visibleComp.delShowInScene(player, MARK)
    return isInside
  }

  private notices({ statusComp, roleActionComp, roleMoveComp, positionComp }: RoleEntity): boolean {
    if (statusComp.isVisible || statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_NO_FIND_BY_JINGJVE)) return false
    // A disguised bearer notices only humans who act or move.
    if (this.isDisguised && !roleActionComp.isActing && !roleMoveComp.isMove) return false
    const centre = this.m_pEntity.positionComp
    const grass = CombatApi.sceneProxy.isInGrass(positionComp.sceneX, positionComp.sceneY)
    // Outside grass, where the value is 0, a human can be noticed from anywhere. In grass 3 he is
    // noticed only if the bearer's place gives 3, too.
    return grass === 0 || grass === CombatApi.sceneProxy.isInGrass(centre.sceneX, centre.sceneY)
  }

  /**
   * One corner of the figure inside the ring is enough, and so is the position itself. Without
   * corners only the position counts.
   */
  private reaches({ positionComp, visibleComp: { rotatePointViewData: corners } }: RoleEntity): boolean {
    for (let i = 0; corners && i < corners.length; i++) if (this.covers(corners[i].x, corners[i].y)) return true
    return this.covers(positionComp.sceneX, positionComp.sceneY)
  }

  /**
   * Compares squares, which avoids a root. A point exactly on the ring is inside.
   */
  private covers(x: number, y: number): boolean {
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    return (x - sceneX) ** 2 + (y - sceneY) ** 2 <= this.radius ** 2
  }

  private countEliminated(): void {
    const { roles } = CombatApi.battleProxy
    let num = 0
    for (let i = 0; i < roles.length; i++) if (roles[i].roleType === RoleType.HUMAN && roles[i].isOver) num++
    // The prompt appears only when the number changes. If two humans are already out when the
    // status starts, the first step reports both at once.
    if (num === this.dieNum) return
    this.dieNum = num
    const values = { num, percent: num * this.m_pParam.percent }
    CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addInfo(CombatDefine.PROMPT_TYPE_JINGJVE, this.m_pEntity.ownerBattleUserId, values)
  }

  /** Creates the ring when it is first needed. Later it is only removed from the scene and added again. */
  private showRing(held: Held<EffectEntity>, effectId: number, isShown: boolean): void {
    // A ring that isn't needed yet isn't created. If the creation gives nothing, the next step
    // tries again.
    const ring = held.entity ?? (isShown ? held.hold(this.createRing(effectId)) : undefined)
    if (!ring) return
    const { content: display, layer, addInBg } = ring.displayComp
    // The parent tells whether the ring is in the scene, so a notification is sent only for a
    // change and not in each step.
    if (isShown && !display.parent) CombatApi.facade.sendNotification(SceneDefine.ADD_ITEM_TO_SCENE, { display, layer, addInBg, visible: display.visible })
    if (!isShown && display.parent) {
      CombatApi.facade.sendNotification(SceneDefine.REMOVE_ITEM_TO_SCENE, { display })
      if (display.curretnAnimationName) display.stop(display.curretnAnimationName)
      display.clearCurretnAnimationName()
    }
    // From four eliminated humans on, the last animation is used: for 6, the index is min(6, 4) =
    // 4.
    const animation = RING_ANIMATIONS[Math.min(this.dieNum, RING_ANIMATIONS.length - 1)]
    // Playing only a different animation keeps the loop from starting over in each step. The name
    // was cleared on removal, so a ring that returns plays again.
    if (isShown && display.curretnAnimationName !== animation) skeletonOf(ring)?.play(animation)
  }

  private createRing(effectId: number): EffectEntity | undefined {
    return this.m_pCreator.createEffect(effectId, { source: this.m_pEntity }, null, true, true, this.isViewersOwn ? 'noAdd' : '2dShadowDark')
  }
}

registerScripts({ status_2001 })
