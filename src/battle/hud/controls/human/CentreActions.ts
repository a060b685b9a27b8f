import { COFFER_STAGES } from '#battle/comps/BoxComp'
import type { Contact } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { hasRule, isPlaying, logAction, refuse } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { OpenBoxBtn } from '#battle/hud/controls/buttons/OpenBoxBtn'
import { checkBoxIsFree, hasKeyFor, isAbleToOpen, isTakenByOther } from '#battle/hud/controls/human/openingRules'
import { Candidates, ContactWatch, directionTo, poseRestorer, turnTowards } from '#battle/hud/controls/pieces/Reach'
import { onPress, playClickMc, showReleased } from '#battle/hud/controls/pieces/touchControls'
import { passedTime } from '#common/BattleTime'
import { FuiBMF, LogId, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { Log } from '#common/Log'
import { Debounce } from '#framework/ui/Debounce'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPageIfThere } from '#widgets/selectPage'

/** The automatic rescue asks again after this time if no answer has come. */
const RESCUE_TIMEOUT_MS = 3000
/** For this long after a refusal the rescue of a teammate isn't asked for again. */
const RESCUE_RETRY_MS = 700
/** Long enough for the search ring to seem to stand still. Used until the server has sent the true time. */
const UNKNOWN_SEARCH_TIME = 100_000_000
const BOX_LOGS: Partial<Record<number, LogId>> = { [EntityType.ItemBox]: LogId.Log_1020, [EntityType.KeyBox]: LogId.Log_1023 }

/** What the human's centre button does: opens boxes and coffers, and rescues downed teammates. */
export class CentreActions {
  private role: RoleEntity | null = null
  private readonly candidates = new Candidates({ event: CombatDefine.BOX_ON_CLICK, handler: (tap) => this.boxOnClick(tap) })
  private readonly contacts = new ContactWatch(this)
  private readonly debounce = new Debounce()
  /** The box that the player has tapped in the scene. The button keeps to it until it is open or given up. */
  private tapped: CoreEntity | null = null
  /** The battle time before which no rescue is asked for, because the last request is under way. */
  private nextRescueAt = 0
  /** The same for single teammates whose rescue was refused, by their keys. One may lie behind a closed door while another can be reached. */
  private readonly refusedUntil = new Map<string, number>()

  constructor(readonly button: OpenBoxBtn) {
    onPress(button, this, this.OpenBoxClick)
  }

  setRole(role: RoleEntity | null): void {
    this.contacts.clear()
    this.candidates.clear()
    this.button.entity = this.tapped = null
    this.nextRescueAt = 0
    this.refusedUntil.clear()
    this.role = role
    if (!role) return
    this.contacts.add(role, CombatDefine.EVENT_USER_USER_POINT, this.OnRescurPointRemain, this.onLeave)
    this.contacts.add(role, CombatDefine.EVENT_USER_BOX_POINT, this.OnBoxPointCollide, this.onLeave)
  }

  update(): void {
    const { role } = this
    if (!role || this.candidates.list.length === 0) this.button.entity = null
    if (!role || !isPlaying()) return
    const nearest = this.candidates.nearest(role, this.checkAuToCure)
    this.button.entity = this.isAwaited(role, this.tapped) ? this.tapped : nearest
    const box = this.button.entity?.boxComp
    const isRefused = box !== undefined && (isTakenByOther(role, box) || (box.type === EntityType.CofferBox && !hasKeyFor(box)))
    selectPageIfThere(this.button, 'lit', isRefused)
    if (!role.roleMoveComp.isMove) this.updateControlCache()
  }

  // --- candidates

  private OnBoxPointCollide(contacts: Contact[]): void {
    const { role, candidates } = this
    if (!role || (role.attributeComp.hurtInfloor && !hasRule(role, StatusDefine.STATUS_TYPE_GHOST_STATE))) {
      candidates.clear()
      return
    }
    let nearest: CoreEntity | undefined
    for (let i = 0; i < contacts.length; i++) {
      const box = contacts[i].entity
      if (box.visibleComp?.visible === false) continue
      if (box.type !== EntityType.CofferBox) {
        candidates.listenForTaps(box)
        if (CombatMath.getDistance(role.positionComp, box.positionComp) < CombatMath.getDistance(role.positionComp, nearest?.positionComp)) nearest = box
      } else if ((box.boxComp?.openCount ?? 0) >= COFFER_STAGES) candidates.remove(box)
      else {
        candidates.add(box)
        return
      }
    }
    if (nearest) candidates.add(nearest)
  }

  private OnRescurPointRemain(contacts: Contact[]): void {
    const { role } = this
    if (!role || hasRule(role, StatusDefine.STATUS_TYPE_INFLOOR_OPEN_BOX)) return
    const { attributeComp: own, roleActionComp: actions } = role
    if (own.hurtInfloor) {
      this.candidates.clear()
      return
    }
    const rescued = own.rescueUserId ? CombatApi.creator.getHeroEntityByUserId(own.rescueUserId) : undefined
    if (actions.actionTypeData && rescued?.attributeComp.hurtInfloor === false) {
      own.rescueUserId = ''
      actions.setAction(0)
    }
    for (let i = 0; i < contacts.length; i++) {
      const other = contacts[i].entity
      if (!isDownedMate(role, other) || other.roleType !== RoleType.HUMAN) this.candidates.remove(other)
      else if (!other.attributeComp?.isRescueing) this.candidates.add(other)
    }
  }

  private onLeave(contacts: Contact[]): void {
    this.candidates.removeAll(contacts)
  }

  /** Returns whether the button may offer the candidate. A teammate is rescued without a press, unless that would give a hidden role away. */
  private readonly checkAuToCure = (candidate: CoreEntity): boolean => {
    const { role } = this
    if (candidate.type !== EntityType.Role || role?.statusComp.isVisible) return true
    const waitsUntil = Math.max(this.nextRescueAt, this.refusedUntil.get(candidate.key) ?? 0)
    if (role && !isBusy(role) && !candidate.attributeComp?.isRescueing && passedTime() >= waitsUntil) this.cureToServer(candidate, false)
    return false
  }

  // --- presses

  OpenBoxClick(): void {
    if (!this.debounce.accepts()) return
    if (this.button.entity !== this.tapped) this.tapped = null
    this.act()
  }

  /** Opens the box or rescues the teammate that the button offers. */
  private act(): void {
    const target = this.button.entity
    playClickMc(this.button)
    CombatApi.battleProxy.removeControlEndTime()
    if (target?.type === EntityType.Role) this.cureToServer(target, true)
    else this.openBoxToServer(true)
  }

  debugOpenBox(): void {
    this.debounce.reset()
    this.OpenBoxClick()
  }

  stopOpenBox(userId: Id): void {
    const box = this.button.entity
    if (box?.boxComp?.checkInOpenList(userId)) CombatApi.link.requests.cancelOpenBox(box.key)
  }

  boxOnClick({ entity: box }: { entity: CoreEntity }): void {
    if (!isPlaying() || !this.debounce.accepts()) return
    this.candidates.add(box)
    this.button.entity = this.tapped = box
    this.act()
    showReleased(this.button)
  }

  /** Whether the tapped box is being opened, or will be as soon as the role stands. */
  private isAwaited(role: RoleEntity, box: CoreEntity | null): boolean {
    if (!box?.boxComp || !this.candidates.list.includes(box)) return false
    return CombatApi.battleProxy.controlOpenBoxEndTime > passedTime() || box.boxComp.checkInOpenList(role.ownerBattleUserId)
  }

  private updateControlCache(): void {
    const { controlCureEndTime, controlOpenBoxEndTime } = CombatApi.battleProxy
    const { entity } = this.button
    if (controlCureEndTime > passedTime()) this.cureToServer(entity, false)
    else if (controlOpenBoxEndTime > passedTime()) this.openBoxToServer(false)
  }

  // --- requests

  checkOpenBox(box: CoreEntity | null | undefined, deferIfMoving = false, testReach = true, ignoreFull = false): boolean {
    const { role } = this
    if (!role || !box?.boxComp || !isAbleToOpen(role, box, testReach)) return false
    CombatApi.battleProxy.removeControlEndTime()
    if (!role.roleMoveComp.isMove) return checkBoxIsFree(role, box.boxComp, ignoreFull)
    if (deferIfMoving) CombatApi.battleProxy.controlOpenBoxEndTime = passedTime() + CombatDefine.OPEN_BOX_RESCUE_DELAY_TIME
    return false
  }

  /** Opens the button's box. That is shown at once, and taken back if the server refuses. */
  openBoxToServer(manual: boolean): void {
    const { role } = this
    const box = this.button.entity
    if (!role || !box?.boxComp || !this.checkOpenBox(box, manual)) return
    const { boxComp: state, key, type } = box
    const { boxes, requests } = CombatApi.link
    const element = CombatDefine.FIVE_NAME[state.color]
    if (type !== EntityType.CofferBox) boxes.showSearchBar(box, 1, UNKNOWN_SEARCH_TIME)
    else if (!hasKeyFor(state)) {
      refuse(`身上缺少${element}钥匙，无法开${element}玄关`, FuiBMF.HighlightFiveFnt)
      return
    }
    const restorePose = poseRestorer(role)
    const radian = turnTowards(role, box)
    const kinship = state.color === role.attributeComp.FiveElements ? '同' : '非同'
    state.guideHand = 0
    role.roleMoveComp.stopMove()
    boxes.setOpenBoxAction(false, state, role.attributeComp, role.roleActionComp)
    requests.openBox({ radian, boxId: key }, ({ code }) => {
      const logId = BOX_LOGS[type]
      if (type === EntityType.CofferBox) logAction(LogId.Log_1026, kinship)
      else if (logId) logAction(logId)
      if (!code || state.checkInOpenList(role.ownerBattleUserId)) return
      Log.i('开箱子失败')
      restorePose()
      boxes.clearBoxOpenBar(key)
    })
  }

  cureToServer(target: CoreEntity | null, manual: boolean): void {
    const { role } = this
    if (!role || !target || !isDownedMate(role, target)) return
    if (CombatMath.getDistance(role.positionComp, target.positionComp) > CommConfig.inst.rescueDistance) return
    if (hasRule(role, StatusDefine.STATUS_TYPE_NO_RESUE) || role.attributeComp.hp <= 0 || role.roleActionComp.isActing) return
    CombatApi.battleProxy.removeControlEndTime()
    if (role.roleMoveComp.isMove) {
      if (manual) CombatApi.battleProxy.controlCureEndTime = passedTime() + CombatDefine.OPEN_BOX_RESCUE_DELAY_TIME
      return
    }
    this.nextRescueAt = passedTime() + RESCUE_TIMEOUT_MS
    // The role turns when the rescue begins. A refused one must not take its eyes from the enemy.
    CombatApi.link.requests.rescue({ radian: directionTo(role, target), targetHeroUid: target.key }, ({ code }) => {
      const retryAt = passedTime() + RESCUE_RETRY_MS
      if (code) this.refusedUntil.set(target.key, retryAt)
      this.nextRescueAt = code ? 0 : retryAt
    })
  }
}

/** Walks, prepares an item or winds up a skill. A rescue would put an end to that. */
function isBusy({ roleMoveComp, attributeComp, skillComp }: RoleEntity): boolean {
  return roleMoveComp.isMove || !!attributeComp.clientUseItem || !!skillComp.curSkillInfo?.isInPreAction
}

export function isDownedMate(role: CoreEntity, { camp, attributeComp }: CoreEntity): boolean {
  return camp === role.camp && !!attributeComp?.hurtInfloor && !attributeComp.isDie
}
