/*
 * Turns contacts with scene elements and placed effects into one list of candidates, offers the
 * nearest on the button, and acts on it when pressed. The keys of the two tables above the class
 * decide both what can become a candidate and which way a press goes: subtypes with a busy message
 * are dismantled through a request, the others run their entry in the action table. Contacts are
 * judged again at each report, so the list follows changes of state. A press uses the entity
 * chosen by the last update.
 */
import type { Contact } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, isPlaying, logAction, refuse } from '#battle/context/player'
import { SCENEELEMENT_COFFIN_STATUS, SCENEELEMENT_FLAME_STATUS } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { CommOperationBtn } from '#battle/hud/controls/buttons/CommOperationBtn'
import { Candidates, ContactWatch, operateGenerator, poseRestorer, turnTowards } from '#battle/hud/controls/pieces/Reach'
import { onPress, playClickMc } from '#battle/hud/controls/pieces/touchControls'
import { passedTime } from '#common/BattleTime'
import { LogId } from '#common/define/Enums'
import { Debounce } from '#framework/ui/Debounce'

/** Placed effects that can be dismantled or eaten, each with the message for a player who tries while somebody else does. */
const BUSY_MESSAGES: Partial<Record<number, string>> = {
  [EntitySubType.Trap]: '该捕兽夹已被开启中',
  [EntitySubType.SandStatue]: '该石像已被开启中',
  [EntitySubType.Food]: '料理正在被食用噢~',
}

/**
 * A function rather than a stored method, so that CombatApi.link is read at the press and not
 * while the module loads. It must stand above the table, which uses its value at once.
 */
const operate = (element: CoreEntity) => CombatApi.link.elements.sceneHandle(element)

/**
 * A new entry also makes its subtype a candidate through canBeOperated, with no further change.
 * Coffins are the exception, since their status decides.
 */
const ELEMENT_ACTIONS: Partial<Record<number, (element: CoreEntity) => void>> = {
  [EntitySubType.GongStation]: (altar) => {
    logAction(LogId.Log_1029)
    CombatApi.link.elements.openGongStation(altar)
  },
  [EntitySubType.GhostBoy]: (boy) => CombatApi.link.elements.dialogue(boy),
  [EntitySubType.ElectricGenerator]: operateGenerator,
  [EntitySubType.LaZu]: lightCandle,
  [EntitySubType.GuanCai]: (coffin) => CombatApi.hud(EcsDefine.HUD_MISC_UI)?.showOpenGuanCaiUI(coffin),
  [EntitySubType.God]: operate,
  [EntitySubType.EscapeDoor]: operate,
}

/** What the human's top button does: operates the nearest scene element or placed effect. */
export class TopActions {
  private role: RoleEntity | null = null
  private readonly candidates = new Candidates()
  private readonly contacts = new ContactWatch(this)
  private readonly debounce = new Debounce()

  constructor(private readonly button: CommOperationBtn) {
    onPress(button, this, this.commOperationBtnClick)
  }

  setRole(role: RoleEntity | null): void {
    this.contacts.clear()
    this.candidates.clear()
    this.button.entity = null
    this.role = role
    if (!role) return
    // Both events feed the same list, so elements and effects compete for the button by distance.
    for (const event of [CombatDefine.EVENT_USER_EFFECT_POINT, CombatDefine.EVENT_USER_SCENE_ITEM]) this.contacts.add(role, event, this.onRemain, this.onLeave)
  }

  update(): void {
    if (!this.role || this.candidates.list.length === 0) this.button.entity = null
    else if (isPlaying()) this.button.entity = this.candidates.nearest(this.role)
  }

  private onRemain(contacts: Contact[]): void {
    if (this.role?.attributeComp.hurtInfloor) {
      // Must come before the clear, which would leave no altar to close.
      this.candidates.list.forEach(closeAltar)
      this.candidates.clear()
      return
    }
    for (let i = 0; i < contacts.length; i++) {
      const { entity } = contacts[i]
      if (canBeOperated(entity)) this.candidates.add(entity)
      else this.candidates.remove(entity)
    }
  }

  private onLeave(contacts: Contact[]): void {
    // Popups are closed only for entities that remove reports as taken off, not for everything
    // that was merely in contact.
    for (const { entity } of contacts) if (this.candidates.remove(entity)) closeAltar(entity)
  }

  private commOperationBtnClick(): void {
    const { entity, isLocked } = this.button
    // The debounce is asked last, so a press without a usable target never reaches it.
    if (!this.role || !entity?.isAlive || isLocked || !this.debounce.accepts()) return
    playClickMc(this.button)
    if (entity.subType in BUSY_MESSAGES) dismantle(this.role, entity)
    else ELEMENT_ACTIONS[entity.subType]?.(entity)
  }
}

/** An altar's popup closes when the hero walks away or falls. */
function closeAltar(element: CoreEntity): void {
  if (element.subType !== EntitySubType.GongStation) return
  hudBus().dispatchEvent(CombatDefine.EVT_CLOSE_GONG_STATION)
  CombatApi.link.elements.cancelDialogue(element)
}

function canBeOperated({ subType, sceneElementComp, viewVisibleComp }: CoreEntity): boolean {
  // Tested before the table, which also lists coffins and would go on offering an opened one.
  // Without a status the coffin is not offered.
  if (subType === EntitySubType.GuanCai) return sceneElementComp?.status === SCENEELEMENT_COFFIN_STATUS.CLOSE
  return subType in ELEMENT_ACTIONS || (subType in BUSY_MESSAGES && viewVisibleComp?.isInView !== false)
}

function lightCandle(candle: CoreEntity): void {
  const state = candle.sceneElementComp
  // With an igniteEndTime of 12500 and a battle time of 5000 the wait is 7500, which the message
  // gives as 7 seconds. Somebody lighting the candle right now takes precedence over the wait.
  const wait = state && state.status !== SCENEELEMENT_FLAME_STATUS.none ? state.igniteEndTime - passedTime() : 0
  if (state?.handleUserID) refuse('蜡烛正被点燃中')
  else if (wait > 0) refuse(`蜡烛刚被点过，${Math.floor(wait / 1000)}秒后才能再次点燃`)
  else operate(candle)
}

function checkDismantle(role: RoleEntity, { subType, skillItemEffectComp: state }: CoreEntity): boolean {
  if (role.roleMoveComp.isMove) return refuse('操作被打断')
  if (state?.isOpening) return refuse(BUSY_MESSAGES[subType])
  // An effect without state passes. A hero already listed as a user is always refused, but only
  // food gives a reason.
  return !state?.usedHeroUids.includes(role.key) || refuse(subType === EntitySubType.Food && '你已经吃过了，留点给别人吧~')
}

/** The action is shown at once, and taken back if the server refuses. */
function dismantle(role: RoleEntity, effect: CoreEntity): void {
  if (!checkDismantle(role, effect)) return
  const { ownerBattleUserId: userId, roleActionComp: actions } = role
  // Made before the turn and the action below, so that a refusal can bring back the pose from
  // before both.
  const restorePose = poseRestorer(role)
  const radian = turnTowards(role, effect)
  effect.skillItemEffectComp?.addOpenUserId(userId)
  role.roleMoveComp.stopMove()
  if (actions.humanTypeData) actions.setAction(actions.humanTypeData.openBoxAni)
  CombatApi.link.requests.dismantleEffect(effect.key, { radian }, ({ code }) => {
    // Zero means success, and the user id added above then stays on the effect. Any other code
    // undoes the pose and the id.
    if (!code) return
    restorePose()
    effect.skillItemEffectComp?.removeOpenUserId(userId)
  })
}
