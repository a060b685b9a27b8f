import { CombatApi } from '#battle/context/CombatApi'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** The value of these fields before `OnInitData` and after `destory`. */
const NOT_ATTACHED = null as never

/** Reminds the player of an item, once in a battle. The text is stored in the item's record, and its slot shows it. */
export class BaseItemPromptScript<Param = unknown> {
  scriptName = ''
  protected m_pParam: Param = NOT_ATTACHED
  protected m_pInfo: BagItemInfo = NOT_ATTACHED
  /** The text that is shown; "": none. */
  protected m_pUsePromptDesc = ''
  /** ms since the text was shown. */
  protected m_pStartShowTime = 0
  /** The name for `getItemPrompt` of `LocalStorageMgr`. */
  protected storedName = ''
  /** Owned by the slot. */
  private m_pUsePromptUI: FuiComponent | null = null

  /** Returns true if the reminder isn't needed in this battle. */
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

  /** Returns true when the script has finished. */
  update(_elapsedMs: number): boolean {
    return false
  }

  /** Called for a touch of the bubble or the slot. */
  OnTouch(): void {
    if (this.m_pUsePromptUI?.visible) this.clearText()
  }

  destory(): void {
    this.stopListening()
    this.scriptName = ''
    this.m_pParam = NOT_ATTACHED
    this.m_pInfo = NOT_ATTACHED
    this.m_pUsePromptUI = null
  }

  protected showPromptDesc(): void {
    if (!this.m_pUsePromptDesc) return
    this.m_pUsePromptUI?.node.on('touch-start', this.OnTouch, this)
    this.m_pInfo.usePromptDesc = Tagged.of(this.m_pUsePromptDesc)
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
