import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { ItemUsePush } from '#battle/define/pushes'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { LastingScript } from '#battle/scripts/LastingScript'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

interface Param {
  /** An item of the battle's package, with a text "numTxt". */
  showTimeName?: string
  xpos?: number
  ypos?: number
}

const DEFAULT_Y = 100

/** Shows how long the viewed player has been charging an item, in seconds. */
export class item_2001 extends LastingScript<Param, ItemUsePush | null> {
  private item: BagItemInfo | undefined
  private panel: FuiComponent | null = null
  private numTxt: FuiObject | null = null
  private shownMs = Number.NaN

  protected override start(): boolean {
    const userId = this.m_pEntity.ownerBattleUserId
    const { showTimeName, xpos = GlobalValue.getScreenSize().width / 2, ypos = DEFAULT_Y } = this.m_pParam
    if (!showTimeName || !isViewedUser(userId)) return true
    this.item = CombatApi.battleProxy.getRoleInfo(userId)?.getItemByUid(this.m_pExData?.itemUid)
    this.panel = createBattleUi<FuiComponent>(showTimeName)
    if (!this.panel) return true
    this.numTxt = this.panel.findChild('numTxt')
    centred(this.panel).setPosition(xpos, ypos)
    MyLayerMgr.instance.gameMessageLayer.addChild(this.panel)
    return this.step()
  }

  protected override step(): boolean {
    const { item, numTxt } = this
    // If the battle ends during the charge, the panel must not cover the results.
    if (GlobalValue.isInSettlement) return true
    // Items that have left the bag keep the times of their last charge.
    if (!numTxt || !item?.energyStorageTimeoutTime || item.useCnt === 0) return true
    const ms = item.energyStorageTimeoutTime - item.energyStorageStartTime
    if (ms !== this.shownMs) numTxt.text = String(ms / 1000)
    this.shownMs = ms
    return ms < 0
  }

  protected override release(): void {
    this.panel?.dispose()
  }
}

registerScripts({ item_2001 })
