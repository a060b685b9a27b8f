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

/** The time between two items that are added to the list. Building all of them in one frame would take too long. */
const ADD_DELAY_MS = 25
const ITEM_WIDTH = 192

/** All titles, and those that have expired. */
export class TitleSettingWindow extends MyModuleWindow {
  override showModal = false

  private btnBack!: FuiButton
  private lstPage!: FuiList
  private lstTitle!: FuiList
  private content!: TitleContent

  private page = TitlePage.CURRENT
  /** Titles of the shown page that still have to be added to the list. */
  private titlesToAdd: ClientTitleInfo[] = []
  private delayUpdateTime = 0
  private upgradeTitleId: number | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('TitleSettingListItem', TitleSettingListItem)
    this.registerChild('content', TitleContent)
  }

  protected override initEvent(): void {
    this.content.onBusy = (isBusy) => this.setTouchable(!isBusy)
    this.lstPage.onItemClick(() => this.onPageClick())
    this.lstTitle.onItemClick((item: TitleSettingListItem) => {
      if (item !== this.content.selectedItem) this.content.select(item)
    })
  }

  override onStartUp(params?: TitleSettingParams): void {
    this.upgradeTitleId = params?.upgradeTitleId
    this.setTouchable(true)
    this.showPage(TitlePage.CURRENT)
  }

  private get items(): readonly TitleSettingListItem[] {
    return this.lstTitle.children as TitleSettingListItem[]
  }

  private setTouchable(on: boolean): void {
    this.btnBack.touchable = this.lstPage.touchable = this.content.touchable = on
  }

  // --- pages

  private onPageClick(): void {
    const page: TitlePage = this.lstPage.selectedIndex
    if (page === this.page) return
    CMD.instance.operlog(page === TitlePage.CURRENT ? LogId.Log_2418 : LogId.Log_2419)
    this.setTouchable(false)
    this.getTransition('hideContent').play(() => {
      this.upgradeTitleId = undefined
      this.showPage(page)
      this.getTransition('showContent').play(() => this.setTouchable(true))
    })
  }

  private showPage(page: TitlePage): void {
    const { lstTitle: list, content } = this
    const isHistory = page === TitlePage.HISTORY
    this.page = this.lstPage.selectedIndex = page
    this.titlesToAdd = isHistory ? historyEntries() : currentEntries()
    this.delayUpdateTime = now() + ADD_DELAY_MS
    content.select(null)
    list.clearSelection()
    list.returnAllToPool()
    list.align = isHistory && this.titlesToAdd.length < Math.floor(list.width / (ITEM_WIDTH + list.columnGap)) ? 'left' : 'center'
    selectPage(this, 'isEmpty', this.titlesToAdd.length === 0)
    selectPage(content, 'isExpired', isHistory)
  }

  override onFrame(): void {
    const entry = now() >= this.delayUpdateTime && this.titlesToAdd.shift()
    if (!entry) return
    const item = this.lstTitle.addFromPool() as TitleSettingListItem
    this.delayUpdateTime = now() + ADD_DELAY_MS
    // Filled now, because the entry may have changed while it waited.
    item.setData(this.page === TitlePage.CURRENT ? currentEntry(entry.typeData) : entry)
    const isWanted = entry.id === this.upgradeTitleId
    if (!isWanted && (this.upgradeTitleId || this.content.selectedItem)) return
    this.upgradeTitleId = undefined
    this.lstTitle.selectedIndex = this.lstTitle.numItems - 1
    this.content.select(item)
    if (isWanted) this.content.onUpgrade()
  }

  // --- notifications

  $USER_DATA_UPDATE({ data }: { data?: { titles?: unknown } } = {}): void {
    // With each new day, limited titles have a day less, or end.
    if (data?.titles) this.$ITEM_DATA_UPDATE()
    for (const item of this.items) item.updateUsing()
    this.content.updateUsing()
  }

  $USER_TITLE_UPDATE({ id }: OwnedTitleInfo): void {
    const item = this.items.find(({ titleInfo }) => titleInfo.id === id)
    if (item && this.page === TitlePage.CURRENT) this.content.updateItem(item)
  }

  /** All of them, because several titles rise with the same material. */
  $ITEM_DATA_UPDATE(): void {
    if (this.page === TitlePage.CURRENT) for (const item of this.items) this.content.updateItem(item)
  }

  // --- closing

  /** The module closes with its only window. */
  @Click('btnBack')
  closeModule(): void {
    this.setTouchable(false)
    this.hideForGood()
  }

  override onHide(): void {
    super.onHide()
    this.content?.stopUpgrade()
  }
}
