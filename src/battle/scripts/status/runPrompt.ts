/*
 * Sets a hint text on the attributes of the user's own role and takes it away again. The start
 * ends the script at once for other roles, for users with too many games, and if the stored battle
 * id says that the hint was shown. Otherwise the steps add up time until the hint is due, and the
 * release stores the battle id, which is what keeps a later script in the same battle silent.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { MoveState } from '#battle/define/BattleEnums'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Tagged } from '#platform/ui/text/Tagged'

interface RunPromptParam {
  /** The highest number of games with which the hint is still shown. */
  num: number
  /**
   * In milliseconds, like the slices that are added up against it.
   */
  time: number
  /** The share of stamina that the player must have. */
  power: number
  desc: string
}

/** Reminds a new player that he can run, once in a battle, when he hasn't done it for some time. */
class status_2005 extends StatusScript<RunPromptParam> {
  private battleId = ''
  private elapsed = 0
  private coffers: CoreEntity[] | undefined

  protected override start(): boolean {
    const user = GlobalValue.userInfo
    this.battleId = String(CombatApi.battleProxy.battleID)
    const isNewPlayer = this.m_pEntity.ownerBattleUserId === String(user.userID) && user.getModeData(GameModeID.free).humanGameCnt <= this.m_pParam.num
    return !isNewPlayer || this.wasShown()
  }

  protected override step(sliceMs: number): boolean {
    const { attributeComp: attributes, roleMoveComp } = this.m_pEntity
    const { time, power, desc } = this.m_pParam
    const isRunning = roleMoveComp.moveState === MoveState.Running
    if (this.wasShown() || attributes.hp <= 0) return true
    // While the hint is shown, running or an opened coffer ends the script, and `release` then
    // clears the text.
    if (attributes.runPromptDesc) return isRunning || this.checkIsOpenCoffer()
    this.elapsed += sliceMs
    // Running before the time is up ends the script without a hint. With a time of 100 and slices
    // of 34, the sums 34 and 68 still wait, and 102 goes on.
    if (this.elapsed <= time) return isRunning
    // If stamina is too low or a coffer is open, this is tried again in each later step.
    if (attributes.power / attributes.maxPower >= power && !this.checkIsOpenCoffer()) attributes.runPromptDesc = desc && Tagged.of(desc)
    return false
  }

  protected override release(): void {
    const attributes = this.m_pEntity.attributeComp
    // Must come before the text is cleared: only a hint that is on show uses up the battle's one
    // chance.
    if (attributes.runPromptDesc) LocalStorageMgr.instance.setRunPrompt(this.battleId)
    attributes.runPromptDesc = ''
  }

  private wasShown(): boolean {
    return LocalStorageMgr.instance.getRunPrompt(this.battleId)
  }

  private checkIsOpenCoffer(): boolean {
    // Collected at the first need and then kept, as the question may come up in every step.
    this.coffers ??= this.m_pCreator.getEntitysByType(EntityType.CofferBox)
    return this.coffers.some(isOpenedByViewer)
  }
}

function isOpenedByViewer(coffer: CoreEntity): boolean {
  return coffer.boxComp?.checkInOpenList(CombatApi.viewOwnerUserId) ?? false
}

registerScripts({ status_2005 })
