/*
 * Lists the rewards in a strip that scrolls sideways, with the claimable ones first. The rows are
 * made once in `initView`; `refresh` then updates, sorts and moves them, at start-up and whenever
 * a notification reports new data. Start-up also saves which rewards are claimable, and the icon
 * uses that for its red dot.
 */
import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { bitOf, RowPage } from '#modules/RewardGuide/entries'
import { RewardGuideItem } from '#modules/RewardGuide/RewardGuideItem'
import { CMD } from '#net/CMD'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardGuideConfig } from '#tables/readers/RewardGuideConfig'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

/** Scroll steps for one press on a paging button. */
const PAGE_STEPS = 13.3

/** Pages of "page". */
enum Place {
  START,
  MIDDLE,
  END,
}

/**
 * The first sort key: claimable rows come first, claimed ones last, and those still in progress
 * between them.
 */
const orderOf = (row: RewardGuideItem) => (row.isClaimable ? 0 : row.page === RowPage.CLAIMED ? 2 : 1)

/** Lists all rewards that a new player can still get. */
export class RewardGuideWindow extends MyModuleWindow {
  override showModal = false
  private lstItem!: FuiList
  private btnPageUp!: FuiObject
  private btnPageDown!: FuiObject
  private rows: RewardGuideItem[] = []

  protected override initComponents(): void {
    this.registerComponent('item', RewardGuideItem)
  }

  protected override initView(): void {
    super.initView()
    fillList(this.lstItem, 'RewardGuide/item', RewardGuideConfig.inst.dicList, (row: RewardGuideItem, entry) => row.setData(entry))
    // A copy, because `refresh` sorts this array itself. The list's own order changes only through
    // `setChildIndex`.
    this.rows = [...this.lstItem.children] as RewardGuideItem[]
    this.lstItem.on(FuiEvents.SCROLL, this.updatePagingButtons, this)
  }

  override onStartUp(): void {
    this.refresh()
    this.lstItem.scrollPane?.scrollToLeft()
    this.updatePagingButtons()
    // Has to come after `refresh`, because `isClaimable` reads the page that `updateState`
    // selected. Claimable rewards 1 and 3 give 1 | 4 = 5. The old bits are replaced, not extended.
    MVCMgr.inputCacheProxy.oldRewardGuide = this.rows.reduce((bits, row) => (row.isClaimable ? bits | bitOf(row.typeData.id) : bits), 0)
  }

  $USER_DATA_UPDATE(): void {
    this.refresh()
  }

  $UPDATE_USER_ACTIVITY_INFO(): void {
    this.refresh()
  }

  private refresh(): void {
    for (const row of this.rows) row.updateState()
    // All rows need their new state before this, since the sort reads their pages. Rows with the
    // same key keep the order of the table's `order`.
    this.rows.sort((a, b) => orderOf(a) - orderOf(b) || a.typeData.order - b.typeData.order)
    for (const [index, row] of this.rows.entries()) {
      this.lstItem.setChildIndex(row, index)
      // Claimable rows are sorted to the front, so if the first row isn't claimable, none is, and
      // no hand is shown.
      row.showHand(index === 0 && row.isClaimable)
    }
  }

  private updatePagingButtons(): void {
    // Without a scroll pane both ends count as reached: both buttons are hidden, and "page" is at
    // START, because the left end is checked first.
    const { atLeft = true, atRight = true } = this.lstItem.scrollPane ?? {}
    selectPage(this, 'page', atLeft ? Place.START : atRight ? Place.END : Place.MIDDLE)
    this.btnPageUp.visible = !atLeft
    this.btnPageDown.visible = !atRight
  }

  @Click('btnPageUp')
  onPageUp(): void {
    this.lstItem.scrollPane?.scrollLeft(PAGE_STEPS, true)
  }

  @Click('btnPageDown')
  onPageDown(): void {
    this.lstItem.scrollPane?.scrollRight(PAGE_STEPS, true)
  }

  @Click('btnClose')
  onCloseClick(): void {
    CMD.instance.operlog(LogId.Log_3802)
    this.closeWindow()
  }
}
