/*
 * Points the ghost's kill button at a downed human and sends the cast when it is pressed. A
 * contact event stores the list of touched entities and runs update(), which picks the target and
 * shows or hides the button; the end of a contact, or a call from outside, reads the same list
 * again. A press uses the target chosen last but checks its turn anew, because the element may
 * have changed since. A human whose turn hasn't come can still be the target, so that the press
 * can explain the order.
 */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { Contact } from '#battle/comps/Contacts'
import { guideClientBattle } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule, logAction, refuse } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { ContactWatch } from '#battle/hud/controls/pieces/Reach'
import { hideButton, onPress, playClickMc } from '#battle/hud/controls/pieces/touchControls'
import { passedTime } from '#common/BattleTime'
import { FuiBMF, GameModeID, LogId } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPageIfThere } from '#widgets/selectPage'

/** Battle time between two requests. */
const KILL_INTERVAL_MS = 400
/** The order of elements is explained to a player with fewer games as a ghost. */
const FEW_GAMES = 2

/** The ghost's kill button: eliminates a downed human in reach, if his element is the one whose turn it is. */
export class KillAction {
  private role: RoleEntity | null = null
  private m_pKillInfo: BattleSkillInfo | undefined
  /**
   * Minus infinity lets the first press pass the interval check.
   */
  private m_pKillTime = Number.NEGATIVE_INFINITY
  private m_pCurKillEntity: CoreEntity | undefined
  /** The collision component's own list, which it keeps up to date. */
  private m_pKillReamainList: readonly Contact[] = []
  /**
   * Not emptied by setRole, so the guide for an element isn't repeated when the role changes.
   */
  private readonly explainedElements = new Set<number>()
  private readonly contacts = new ContactWatch(this)

  constructor(private readonly button: FuiComponent) {
    onPress(button, this, this.press)
  }

  /**
   * The empty list replaces that of the former role and hides the button before the new role is
   * listened to.
   */
  setRole(role: RoleEntity | null, skill?: BattleSkillInfo): void {
    this.contacts.clear()
    this.role = role
    this.m_pKillInfo = skill
    this.m_pKillTime = Number.NEGATIVE_INFINITY
    this.onRemain([])
    // When a contact ends, update() can ignore the event's argument, because the stored list has
    // already lost that entry.
    if (role) this.contacts.add(role, CombatDefine.EVENT_USER_USER_POINT, this.onRemain, this.update)
  }

  /** The target is the first downed human whose turn it is, else the last of the others. */
  update(): void {
    const contacts = this.m_pKillReamainList
    let target: CoreEntity | undefined
    for (let i = 0; i < contacts.length; i++) {
      const { entity } = contacts[i]
      if (!canBeKilled(entity)) continue
      target = entity
      if (hasTurn(entity)) break
    }
    // The status removes the target itself and not just the button, so a press finds nothing to
    // kill.
    this.m_pCurKillEntity = hasRule(this.role, StatusDefine.STATUS_TYPE_NO_USE_KILL) ? undefined : target
    if (!this.m_pCurKillEntity) {
      hideButton(this.button)
      return
    }
    this.button.visible = true
    // The pages show whether this human has to wait and which element comes next. They are set
    // only on a button that has such pages.
    selectPageIfThere(this.button, 'turn', !hasTurn(this.m_pCurKillEntity))
    selectPageIfThere(this.button, 'element', CombatApi.battleProxy.getCurKillFiveElem())
  }

  private onRemain(contacts: Contact[]): void {
    this.m_pKillReamainList = contacts
    this.update()
  }

  private press(): void {
    // Every press that sends nothing is logged, including one that comes too early or only
    // explains the order.
    if (!this.kill()) logAction(LogId.Log_1040, '失败')
  }

  /** Returns whether a request was sent. */
  private kill(): boolean {
    const target = this.m_pCurKillEntity
    const isForbidden = guideClientBattle() && hasRule(this.role, StatusDefine.STATUS_TYPE_NO_USE_SKILL)
    // After a cast at 10000 a press at 10350 is refused, and one at 10400 passes. The status that
    // forbids skills counts here only in the guide battle.
    if (!target?.attributeComp || isForbidden || passedTime() - this.m_pKillTime < KILL_INTERVAL_MS) return false
    playClickMc(this.button)
    // Returns before the time is stored, so an explanation doesn't delay the next kill.
    if (!hasTurn(target)) return this.explainOrder(target.attributeComp.FiveElements)
    if (!this.m_pKillInfo) return false
    this.m_pKillTime = passedTime()
    CombatApi.link.skills.cast({ skillId: this.m_pKillInfo.skillId, targetHeroUid: target.key, clientData: { targetHeroUid: target.key } })
    return true
  }

  /**
   * The return type is the literal false, so that kill() can hand it on as "no request sent".
   */
  private explainOrder(element: number): false {
    const model = CombatApi.battleProxy
    const isNew = model.mode === GameModeID.match5v1 && GlobalValue.userInfo.getModeData(GameModeID.free).ghostGameCnt < FEW_GAMES
    const hasGuide = isNew && !this.explainedElements.has(element) && ModuleMgr.hasModule(UIDefine.NoKillGuide)
    // Without the guide the player gets a text that names the element whose turn it is, not that
    // of the human he chose.
    if (!hasGuide) return refuse(`无法淘汰，请先淘汰${CombatDefine.FIVE_NAME[model.getCurKillFiveElem()]}`, FuiBMF.HighlightFiveFnt)
    // From now on a press on a human of this element gives the text instead of the guide.
    this.explainedElements.add(element)
    // The pages of the guide count from 0, beginning with element 2.
    ModuleMgr.openModule(UIDefine.NoKillGuide, false, { index: element - 2 })
    return false
  }
}

/**
 * The human must be down but not yet dead, and must not have the ghost state.
 */
function canBeKilled(role: CoreEntity): boolean {
  return (
    role.subType === EntitySubType.Hum && !!role.attributeComp?.hurtInfloor && !role.attributeComp.isDie && !hasRule(role, StatusDefine.STATUS_TYPE_GHOST_STATE)
  )
}

function hasTurn(human: CoreEntity): boolean {
  return human.attributeComp?.FiveElements === CombatApi.battleProxy.getCurKillFiveElem()
}
