/*
 * Draws a mode as a list button with one picture for each of its two states, and plays the
 * picture's transition when the selection changes. The window fills a row through setModeItem, and
 * calls updateData again when items change. The pictures come from SelectModeDefine, which keeps
 * one of each name and moves it between holders.
 */
import { ItemId, SelectModeID } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { SelectModeDefine } from '#modules/SelectMode/SelectModeDefine'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { selectPage } from '#widgets/selectPage'

/** One mode in the list. */
export class SelectModeBtnItem extends MyComponent(FuiButton) {
  selectModeTd: SelectModeTypeData | undefined = undefined
  private upPos!: FuiComponent
  private downPos!: FuiComponent
  private upArt: FuiComponent | null = null
  private downArt: FuiComponent | null = null
  /**
   * The state that stateChanged last acted on.
   */
  private wasSelected = false

  override onConstruct(): void {
    super.onConstruct()
    this.getController('button').onChanged(this.stateChanged, this)
  }

  setModeItem(entry: SelectModeTypeData): void {
    const isOpen = entry.checkModeIsOpen()
    selectPage(this, 'isOpenC', !isOpen)
    // The tag shows only while the mode is open and its opening time holds; otherwise the page is
    // 0.
    selectPage(this, 'tagC', isOpen && entry.checkOpenTime() ? entry.tag : 0)
    this.upArt = SelectModeDefine.putInto(this.upPos, `btnLeft${entry.id}Up`)
    this.downArt = SelectModeDefine.putInto(this.downPos, `btnLeft${entry.id}Down`)
    // Has to precede updateData, which returns early unless this is the mode with tickets.
    this.selectModeTd = entry
    this.updateData()
  }

  updateData(): void {
    if (this.selectModeTd?.id !== SelectModeID.placeGameHuman) return
    const tickets = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TRAINING_GYM_TICKET)
    for (const art of [this.upArt, this.downArt]) {
      // Either picture may be null or lack the counter, so each is checked by itself.
      const count = art?.findChild<FuiLabel>('ticketCom')
      if (!count) continue
      count.visible = tickets > 0
      count.title = String(tickets)
    }
  }

  /** Does nothing unless the selection has changed: the controller also changes while the button is only pressed. */
  private stateChanged(): void {
    if (this.selected === this.wasSelected) return
    this.wasSelected = this.selected
    if (this.selected && this.selectModeTd?.logId) CMD.instance.operlog(this.selectModeTd.logId)
    const art = this.selected ? this.downArt : this.upArt
    art?.findTransition('t0')?.play()
  }
}
