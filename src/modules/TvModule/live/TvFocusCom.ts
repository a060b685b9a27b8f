/*
 * Pages through the followed players in a virtual list. setFocusData stores them and jumps to page
 * 1; the buttons go through turnTo, and a swipe reports its page at SCROLL_END. Both ways meet in
 * showPageBar, which keeps the page in range and updates the buttons and the text.
 */
import { Click } from '#framework/module/bindings'
import { CARDS_PER_PAGE, LivePage } from '#modules/TvModule/live/LivePage'
import type { TvItem } from '#modules/TvModule/live/TvItem'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TvChannel, TvUser } from '#session/handlers/AudienceTvHandler'
import { selectPage } from '#widgets/selectPage'

/** The followed players who are in a battle, three to a page. */
export class TvFocusCom extends LivePage {
  private focusList!: FuiList
  private btnLeft!: FuiObject
  private btnRight!: FuiObject
  private txtPage!: FuiObject
  private entries: readonly TvUser[] = []
  /** From 1. */
  private page = 1

  protected get cards(): readonly TvItem[] {
    return this.focusList.children as TvItem[]
  }

  private get pageCount(): number {
    // Never 0, so an empty list reads 1/1. 7 players make 3 pages.
    return Math.max(1, Math.ceil(this.entries.length / CARDS_PER_PAGE))
  }

  override onConstruct(): void {
    super.onConstruct()
    this.focusList.itemRenderer = (index, card) => this.render(index, card as TvItem)
    this.focusList.setVirtual()
    this.focusList.on(FuiEvents.SCROLL_END, () => this.showPageBar((this.focusList.scrollPane?.pageIndex ?? 0) + 1))
  }

  setFocusData(entries: readonly TvUser[], channel: TvChannel): void {
    this.entries = entries
    this.channel = channel
    selectPage(this, 'typeC', entries.length > 0)
    // Filled up to whole pages, so that the last one can be scrolled to its start: 7 players give
    // 9 items, and render hides the last two.
    this.focusList.numItems = this.pageCount * CARDS_PER_PAGE
    this.turnTo(1, false)
  }

  @Click('btnLeft')
  onPrevious(): void {
    this.turnTo(this.page - 1, true)
  }

  @Click('btnRight')
  onNext(): void {
    this.turnTo(this.page + 1, true)
  }

  private turnTo(page: number, isAnimated: boolean): void {
    this.showPageBar(page)
    // Uses this.page, which showPageBar has just limited, and not the argument. Page 3 starts at
    // item 6.
    this.focusList.scrollToView((this.page - 1) * CARDS_PER_PAGE, isAnimated, true)
  }

  private showPageBar(page: number): void {
    this.page = Math.min(Math.max(page, 1), this.pageCount)
    this.btnLeft.enabled = this.page > 1
    this.btnRight.enabled = this.page < this.pageCount
    this.txtPage.text = `${this.page}/${this.pageCount}`
  }

  private render(index: number, card: TvItem): void {
    const entry = this.entries[index]
    card.setTvItem(this.channel, entry)
    card.stopStartTrans()
    // Must follow stopStartTrans, which makes the card visible.
    card.visible = entry !== undefined
    if (entry && this.isRefreshed) card.playMaskAni()
    // The flicker is meant for the first page only. There are at least 3 items, so index 2 exists
    // even for a single player.
    if (index === CARDS_PER_PAGE - 1) this.isRefreshed = false
  }
}
