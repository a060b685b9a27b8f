import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { OwnedTitleInfo } from '#models/vo/userRecords'
import { TitleContent } from '#modules/TitleSetting/TitleContent'
import { TitleSettingListItem } from '#modules/TitleSetting/TitleSettingListItem'
import type { ClientTitleInfo } from '#modules/TitleSetting/titleInfo'
import { currentEntries, currentEntry, historyEntries } from '#modules/TitleSetting/titleInfo'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPage } from '#widgets/selectPage'

export interface TitleSettingParams {
  /** Id of a title that is selected, and whose upgrade is offered at once. */
  upgradeTitleId?: number
}

enum TitlePage {
  CURRENT,
  HISTORY,
}

/** ms between two items that enter the list: it is never built in one frame. */
const UPDATE_DELAY = 25
const ITEM_WIDTH = 192

/** All titles, and those that have expired. */
export class TitleSettingWindow extends MyModuleWindow {
  override showModal = false

  private btnBack!: FuiButton
  private lstPage!: FuiList
  private lstTitle!: FuiList
  private content!: TitleContent

  private _page = TitlePage.CURRENT
  /** Titles of the shown page that still have to be added to the list. */
  private _waiting: ClientTitleInfo[] = []
  private _delayUpdateTime = 0
  private _upgradeTitleId: number | undefined

  protected override initComponents(): void {
    this.registerComponent('TitleSettingListItem', TitleSettingListItem)
    this.registerComponent('TitleContent', TitleContent)
  }

  protected override initEvent(): void {
    this.content.onBusy = (isBusy) => this._setTouchable(!isBusy)
    this.lstPage.onItemClick(() => this._onPageClick())
    this.lstTitle.onItemClick((item: TitleSettingListItem) => {
      if (item !== this.content.selectedItem) this.content.select(item)
    })
  }

  override onStartUp(params?: TitleSettingParams): void {
    this._upgradeTitleId = params?.upgradeTitleId
    this._setTouchable(true)
    this._showPage(TitlePage.CURRENT)
  }

  private get _items(): readonly TitleSettingListItem[] {
    return this.lstTitle.children as TitleSettingListItem[]
  }

  private _setTouchable(on: boolean): void {
    this.btnBack.touchable = this.lstPage.touchable = this.content.touchable = on
  }

  // --- pages

  private _onPageClick(): void {
    const page: TitlePage = this.lstPage.selectedIndex
    if (page === this._page) return
    CMD.instance.operlog(page === TitlePage.CURRENT ? LogId.Log_2418 : LogId.Log_2419)
    this._setTouchable(false)
    this.getTransition('hideContent').play(() => {
      this._upgradeTitleId = undefined
      this._showPage(page)
      this.getTransition('showContent').play(() => this._setTouchable(true))
    })
  }

  private _showPage(page: TitlePage): void {
    const { lstTitle: list, content } = this
    const isHistory = page === TitlePage.HISTORY
    this._page = this.lstPage.selectedIndex = page
    this._waiting = isHistory ? historyEntries() : currentEntries()
    this._delayUpdateTime = now() + UPDATE_DELAY
    content.select(null)
    list.clearSelection()
    list.returnAllToPool()
    list.align = isHistory && this._waiting.length < Math.floor(list.width / (ITEM_WIDTH + list.columnGap)) ? 'left' : 'center'
    selectPage(this, 'isEmpty', this._waiting.length === 0)
    selectPage(content, 'isExpired', isHistory)
  }

  override onFrame(): void {
    const entry = now() >= this._delayUpdateTime && this._waiting.shift()
    if (!entry) return
    const item = this.lstTitle.addFromPool() as TitleSettingListItem
    this._delayUpdateTime = now() + UPDATE_DELAY
    // Filled now, because the entry may have changed while it waited.
    item.setData(this._page === TitlePage.CURRENT ? currentEntry(entry.typeData) : entry)
    const isWanted = entry.id === this._upgradeTitleId
    if (!isWanted && (this._upgradeTitleId || this.content.selectedItem)) return
    this._upgradeTitleId = undefined
    this.lstTitle.selectedIndex = this.lstTitle.numItems - 1
    this.content.select(item)
    if (isWanted) this.content.onUpgrade()
  }

  // --- notifications

  $USER_DATA_UPDATE(): void {
    for (const item of this._items) item.updateUsing()
    this.content.updateUsing()
  }

  $USER_TITLE_UPDATE({ id }: OwnedTitleInfo): void {
    const item = this._items.find(({ titleInfo }) => titleInfo.id === id)
    if (item && this._page === TitlePage.CURRENT) this.content.takeUpdate(item)
  }

  $ITEM_DATA_UPDATE(): void {
    this.content.updateDetail()
  }

  // --- closing

  /** The module closes with its only window. */
  @Click('btnBack')
  closeModule(): void {
    this._setTouchable(false)
    this.hideForGood()
  }

  override onHide(): void {
    super.onHide()
    this.content?.stopUpgrade()
  }
}
