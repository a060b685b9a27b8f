import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** The value of these fields before `OnInitData` and after `destory`. */
const NOT_ATTACHED = null as never

/** The hint bubble of a skill button. Once the player has closed it, it isn't shown again in that battle. */
export class BaseSkillPromptScript<Param = unknown> {
  m_pSkillUsePrompt = ''
  /** false when the player has closed the hint. */
  m_pEnable = true
  m_pParam: Param = NOT_ATTACHED
  m_pInfo: BattleSkillInfo = NOT_ATTACHED
  scriptName = ''
  /** Owned by the button. */
  m_pSkillUsePromptUI: FuiComponent | null = null

  /** Returns true if the hint isn't needed in this battle. */
  OnInitData(name: string, param: Param, info: BattleSkillInfo): boolean {
    this.m_pParam = param
    this.m_pInfo = info
    this.scriptName = name
    return true
  }

  setUI(bubble: FuiComponent): void {
    this.m_pSkillUsePromptUI = bubble
  }

  update(_elapsedMs: number): void {}

  showPromptDesc(): void {
    const bubble = this.m_pSkillUsePromptUI
    if (!bubble || !this.m_pSkillUsePrompt) return
    bubble.node.on('touch-start', this.OnTouch, this)
    bubble.visible = true
    bubble.getChild('txt').text = Tagged.of(this.m_pSkillUsePrompt)
  }

  /** Called for a touch of the bubble or of the skill's icon, even if the hint hasn't been shown yet. */
  OnTouch(): void {
    LocalStorageMgr.instance.setSkillPrompt(this.storedName)
    this.m_pEnable = false
    if (!this.m_pSkillUsePromptUI?.visible) return
    this.stopListening()
    this.m_pSkillUsePromptUI.visible = false
  }

  destory(): void {
    this.m_pParam = NOT_ATTACHED
    this.m_pInfo = NOT_ATTACHED
    this.scriptName = ''
    this.stopListening()
    this.m_pSkillUsePromptUI = null
  }

  /** The name for `getSkillPrompt` of `LocalStorageMgr`. */
  protected get storedName(): string {
    return `${CombatApi.battleProxy.battleID}${this.m_pInfo.skillId}`
  }

  private stopListening(): void {
    this.m_pSkillUsePromptUI?.node.off('touch-start', this.OnTouch, this)
  }
}
