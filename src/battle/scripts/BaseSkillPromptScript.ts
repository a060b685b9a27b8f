import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const GONE = null as never

/** The hint bubble of one skill button. Once dismissed, it doesn't come again in that battle. */
export class BaseSkillPromptScript<Param = unknown> {
  m_pSkillUsePrompt = ''
  /** false once the hint has been dismissed. */
  m_pEnable = true
  m_pParam: Param = GONE
  m_pInfo: BattleSkillInfo = GONE
  scriptName = ''
  /** Owned by the button. */
  m_pSkillUsePromptUI: FuiComponent | null = null

  /** true: the hint has nothing to do in this battle. */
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
    bubble.getChild('txt').text = this.m_pSkillUsePrompt
  }

  /** A touch on the bubble or on the skill's icon, whether or not the hint has been shown. */
  OnTouch(): void {
    LocalStorageMgr.instance.setSkillPrompt(this.storedName)
    this.m_pEnable = false
    if (!this.m_pSkillUsePromptUI?.visible) return
    this.stopListening()
    this.m_pSkillUsePromptUI.visible = false
  }

  destory(): void {
    this.m_pParam = GONE
    this.m_pInfo = GONE
    this.scriptName = ''
    this.stopListening()
    this.m_pSkillUsePromptUI = null
  }

  /** For `getSkillPrompt` of `LocalStorageMgr`. */
  protected get storedName(): string {
    return `${CombatApi.battleProxy.battleID}${this.m_pInfo.skillId}`
  }

  private stopListening(): void {
    this.m_pSkillUsePromptUI?.node.off('touch-start', this.OnTouch, this)
  }
}
