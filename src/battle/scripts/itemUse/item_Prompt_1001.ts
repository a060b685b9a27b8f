import { CombatApi } from '#battle/context/CombatApi'
import { isPlaying } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BaseItemPromptScript } from '#battle/scripts/itemUse/BaseItemPromptScript'
import { passedTime } from '#common/BattleTime'
import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'

interface Param {
  /** Only for players with at most this many stars as a human. */
  starNum: number
  /** The highest hit points at which the reminder is shown. */
  hp: number
  /** ms without danger before the text is shown, and ms for which it is shown. */
  times: number
  showTime: number
  desc: string
}

/** Reminds a new player who is hurt of his healing item, when he has been out of danger for some time. */
export class item_Prompt_1001 extends BaseItemPromptScript<Param> {
  /** ms without danger so far. */
  private m_pTimeNum = 0

  override OnInitData(name: string, param: Param, info: BagItemInfo): boolean {
    super.OnInitData(name, param, info)
    const isExperienced = GlobalValue.userInfo.getModeData(GameModeID.free).humanStar > param.starNum
    const isNotNeeded = isExperienced || !isPlaying(CombatApi.controlEntity) || this.wasShown
    return isNotNeeded
  }

  override update(elapsedMs: number): boolean {
    const hp = CombatApi.viewEntity?.attributeComp?.hp ?? 0
    if (!GlobalValue.gameStart) return false
    if (this.m_pUsePromptDesc) return this.countShowTime(hp, elapsedMs)

    const warning = CombatApi.hud(EcsDefine.HUD_DANGER_WARN_UI)
    if (!warning || !isPlaying(CombatApi.controlEntity) || hp <= 0) return false
    const isDue = hp <= this.m_pParam.hp && this.m_pInfo.useEndTime <= passedTime() && !warning.parent
    this.m_pTimeNum = isDue ? this.m_pTimeNum + elapsedMs : 0
    if (this.m_pTimeNum <= this.m_pParam.times || isOpeningCoffer()) return false
    // Another slot with the same item may have shown the reminder meanwhile.
    if (this.wasShown) return true
    this.m_pUsePromptDesc = this.m_pParam.desc
    this.showPromptDesc()
    return false
  }

  override destory(): void {
    this.hidePromptDesc()
    super.destory()
  }

  private get wasShown(): boolean {
    return LocalStorageMgr.instance.getItemPrompt(this.storedName)
  }

  private countShowTime(hp: number, elapsedMs: number): boolean {
    this.m_pStartShowTime += elapsedMs
    if (hp > 0 && !isOpeningCoffer() && this.m_pStartShowTime < this.m_pParam.showTime) return false
    this.hidePromptDesc()
    return true
  }
}

function isOpeningCoffer(): boolean {
  const { viewEntity, battleProxy, creator } = CombatApi
  if (!viewEntity) return false
  for (const key of battleProxy.getCofferboxIdList()) if (creator.getEntity(key)?.boxComp?.checkInOpenList(viewEntity.ownerBattleUserId)) return true
  return false
}

registerScripts({ item_Prompt_1001 })
