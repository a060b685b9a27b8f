import { CombatApi } from '#battle/context/CombatApi'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The fields' value after `destory`, when nothing reads them any more. */
const GONE = null as never

/** Reminds the player of an item, once a battle. It writes the text into the item's record, from which the slot shows it. */
export class BaseItemPromptScript<Param = unknown> {
  scriptName = ''
  protected m_pParam: Param = GONE
  protected m_pInfo: BagItemInfo = GONE
  /** "": nothing is shown. */
  protected m_pUsePromptDesc = ''
  /** ms since the text was shown. */
  protected m_pStartShowTime = 0
  /** For `getItemPrompt` of `LocalStorageMgr`. */
  protected storedName = ''
  /** Owned by the slot. */
  private m_pUsePromptUI: FuiComponent | null = null

  /** true: the reminder has nothing to do in this battle. */
  OnInitData(name: string, param: Param, info: BagItemInfo): boolean {
    this.scriptName = name
    this.m_pParam = param
    this.m_pInfo = info
    this.storedName = `${CombatApi.battleProxy.battleID}${info.typeData?.name}`
    return true
  }

  setUI(bubble: FuiComponent): void {
    this.m_pUsePromptUI = bubble
  }

  /** true: finished. */
  update(_elapsedMs: number): boolean {
    return false
  }

  /** A touch on the bubble or on the slot. */
  OnTouch(): void {
    if (this.m_pUsePromptUI?.visible) this.clearText()
  }

  destory(): void {
    this.stopListening()
    this.scriptName = ''
    this.m_pParam = GONE
    this.m_pInfo = GONE
    this.m_pUsePromptUI = null
  }

  protected showPromptDesc(): void {
    if (!this.m_pUsePromptDesc) return
    this.m_pUsePromptUI?.node.on('touch-start', this.OnTouch, this)
    this.m_pInfo.usePromptDesc = this.m_pUsePromptDesc
    this.m_pStartShowTime = 0
    LocalStorageMgr.instance.setItemPrompt(this.storedName)
  }

  protected hidePromptDesc(): void {
    if (this.m_pUsePromptDesc) this.clearText()
    this.m_pUsePromptDesc = ''
  }

  private clearText(): void {
    this.stopListening()
    this.m_pInfo.usePromptDesc = ''
  }

  private stopListening(): void {
    this.m_pUsePromptUI?.node.off('touch-start', this.OnTouch, this)
  }
}
