/*
 * Shows the suggestions of one phase in a list that is built only as far as the player has
 * scrolled. A tab leads to loadList, which empties the list, asks for the likes and then lets
 * showItem build rows; scrolling calls showItem again for the rows that follow. Rows stand in the
 * order of the entries, so the number of rows tells where to go on, and a refresh of the likes
 * pairs row and entry by index.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ThanksItem } from '#modules/Thanks/child/ThanksItem'
import { ThanksPhaseButton } from '#modules/Thanks/child/ThanksPhaseButton'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import type { ThanksTypeData } from '#tables/readers/ThanksConfig'
import { ThanksConfig } from '#tables/readers/ThanksConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { fillList } from '#widgets/features/offers/fillList'

/** By entry id. */
type LikeCounts = Record<string, number | undefined>

/** Entries are built when they are this close to the visible part of the list. */
const BUILD_AHEAD = 100

const SETTINGS_ROW = 'config'
/**
 * Without the settings row the newest phase is 0, which gives an empty row of tabs.
 */
const settings = () => ThanksConfig.inst.getTypeData(SETTINGS_ROW)?.args ?? { phase: 0, activityID: 0 }

/** Players' suggestions with their replies, phase by phase. */
export class ThanksWindow extends MyModuleWindow {
  override fullScreen = true
  private lstPhase!: FuiList
  private lstItem!: FuiList
  private readonly loading = new LatestRequest()
  /**
   * No phase has been loaded yet; loadList sets it.
   */
  private phase = -1
  private entries: readonly ThanksTypeData[] = []
  private counts: LikeCounts = {}

  private get items(): readonly ThanksItem[] {
    return this.lstItem.children as ThanksItem[]
  }

  protected override initComponents(): void {
    this.registerComponent('item', ThanksItem)
    this.registerComponent('phase', ThanksPhaseButton)
  }

  protected override initEvent(): void {
    this.lstItem.on(FuiEvents.SCROLL, this.showItem, this)
    this.lstPhase.onItemClick(() => {
      // The tabs run from the newest phase down: with 5 as the newest, index 0 is phase 5 and
      // index 2 is phase 3. A tap on the tab already shown loads nothing.
      const phase = settings().phase - this.lstPhase.selectedIndex
      if (phase !== this.phase) void this.loadList(phase)
    })
  }

  override onStartUp(): void {
    const newest = settings().phase
    const phases = Array.from({ length: newest }, (_, index) => newest - index)
    fillList(this.lstPhase, 'Thanks/phase', phases, (tab: FuiButton, phase) => {
      tab.title = `第${phase}期`
    })
    this.lstPhase.selectedIndex = 0
    void this.loadList(newest)
  }

  /** undefined: the server has refused, and a toast has said so. */
  private async requestCounts(): Promise<LikeCounts | undefined> {
    const reply = await new Promise<Reply>((answered) => ActivityHandler.instance.doActivityOpenUi(settings().activityID, answered))
    // Also undefined when the window was disposed while the request was under way. An accepted
    // reply without counts gives an empty record, which shows as no likes.
    return isAccepted(reply) && !this.isDisposed ? (reply.data?.nums ?? {}) : undefined
  }

  private async loadList(phase: number): Promise<void> {
    const isLatest = this.loading.begin()
    this.phase = phase
    // Emptied before the request, so that a scroll event during the wait finds nothing to build
    // and no rows of the former phase come back.
    this.entries = []
    this.lstItem.scrollPane?.scrollToTop()
    this.lstItem.removeChildren(0, -1, true)
    const counts = await this.requestCounts()
    // If another phase was chosen during the wait, its own call fills the list and this one must
    // not add to it.
    if (!isLatest() || this.isDisposed) return
    // After a refusal the entries come with the likes that are known, and the button for a refresh asks again.
    if (counts) this.counts = counts
    // The settings share the table with the suggestions and must not become a row.
    this.entries = ThanksConfig.inst.dicList.filter((entry) => entry.id !== SETTINGS_ROW && entry.phase === phase)
    this.showItem()
  }

  private showItem(): void {
    const list = this.lstItem
    // For example, at position 300 with a height of 800 rows are wanted down to 1200. If each
    // takes 260 with its gap, four reach 1040, so a fifth is built and the loop ends at 1300.
    const wantedHeight = (list.scrollPane?.posY ?? 0) + list.height + BUILD_AHEAD
    let builtHeight = this.items.reduce((sum, item) => sum + item.height + list.lineGap, 0)
    for (const entry of this.entries.slice(list.numChildren)) {
      if (builtHeight >= wantedHeight) return
      const item = list.addChild(this.createObject<ThanksItem>('item')!)
      item.setData(entry, settings().activityID, this.counts[entry.id] ?? 0)
      // The height follows from the texts just set, so it has to be brought up to date before it
      // is added to the sum.
      item.ensureSize()
      builtHeight += item.height + list.lineGap
    }
  }

  @Click('btnRefresh')
  async updateZan(): Promise<void> {
    const counts = await this.guarded('counts', () => this.requestCounts())
    if (!counts) return
    // Kept as well as shown, because rows that are built later take their likes from here.
    this.counts = counts
    for (const [index, item] of this.items.entries()) item.setZanNum(counts[this.entries[index].id] ?? 0)
    Toasts.show('成功刷新')
  }

  @Click('btnFeedback')
  onFeedback(): void {
    ModuleMgr.openModule(UIDefine.Feedback)
  }

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }
}
