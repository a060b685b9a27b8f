/*
 * Runs the help book's main window and decides what its right side shows. The tree on the left
 * reports a chosen question, whose rows become chat bubbles; the strategies button clears the tree
 * and shows the list of strategies instead. Both pages come from one loader, switched by the
 * controller "page". `curPage` remembers the question whose chat is built and must be cleared
 * whenever the chat should be built again. Updates of the player's data refresh the buttons and
 * the strategies, but not the chat.
 */
import { FAQPage, LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { AIChat, MyChat } from '#modules/FAQ/questions/bubbles'
import { LeftTree } from '#modules/FAQ/questions/LeftTree'
import { FAQTestWindow } from '#modules/FAQ/quiz/FAQTestWindow'
import { Strategy } from '#modules/FAQ/strategies/Strategy'
import { StrateItem } from '#modules/FAQ/strategies/StrateItem'
import type { FAQParams } from '#modules/FAQ/wiki'
import { setWikiFlag } from '#modules/FAQ/wiki'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FAQTypeData } from '#tables/readers/FAQConfig'
import { FAQConfig } from '#tables/readers/FAQConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { hasWikiFlag, WikiFlag } from '#tables/wikiFlags'
import { selectPage } from '#widgets/selectPage'

/**
 * Page numbers of the window's controller "page".
 */
const [QUESTIONS, STRATEGIES] = [0, 1]
const ASKED = 1

/** The help book: questions on the left, and on the right their answers or the strategies. */
export class FAQWindow extends MyModuleWindow {
  override showModal = false
  override fullScreen = true
  declare private tree: LeftTree
  private ldrRight!: FuiLoader
  private strategy: Strategy | undefined = undefined
  private btnStra!: FuiButton
  private btnQA!: FuiButton
  private curPage: FAQTypeData | undefined = undefined

  protected override initComponents(): void {
    const classes = { LeftTree, MyChat, AIChat, StrategyUI: Strategy, StraItem: StrateItem }
    for (const [item, type] of Object.entries(classes)) this.registerComponent(item, type)
  }

  protected override initView(): void {
    super.initView()
    this.ldrRight.useCache = true
    this.ldrRight.fit = 'stretch'
    this.tree = FuiUtil.findChildOfClass(this.contentPane!, LeftTree)!
    // The tree has no entries until `init`, so this has to precede `selectFirst` in `onStartUp`.
    this.tree.init((row) => this.onPageClick(row))
  }

  override onStartUp(params?: FAQParams): void {
    this.curPage = undefined
    MVCMgr.inputCacheProxy.strategyCanGetList2 = claimable()
    this.refreshButtons()
    // Only an explicit request leads to the strategies. Opened without parameters, the book starts
    // with its first question.
    if (params?.type === FAQPage.Strategies) this.showStrategies()
    else this.tree.selectFirst()
    setWikiFlag(WikiFlag.BookOpened)
    this.btnStra.visible = TownWikiConfig.inst.getStrategyUnlockList().length > 0
  }

  $USER_DATA_UPDATE({ data }: { data?: { townWiki?: unknown } }): void {
    if (!data?.townWiki) return
    // `false` keeps the order and the selection, so an entry doesn't jump away while the player is
    // taking its reward. There is no strategy page before the first visit to it.
    this.strategy?.updateList(false)
    this.refreshButtons()
  }

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }

  @Click('btnStra')
  onStrategies(): void {
    CMD.instance.operlog(LogId.Log_2502)
    // Remembers the claimable ids before the buttons are refreshed, so the mark "new" on this
    // button goes out at once.
    MVCMgr.inputCacheProxy.strategyCanGetList = claimable()
    this.refreshButtons()
    this.showStrategies()
  }

  @Click('btnQA')
  onQuiz(): void {
    CMD.instance.operlog(LogId.Log_2501)
    this.moduleMediator.openModuleWindow(FAQTestWindow, 'TestUI')
  }

  /** What the loader shows on that page. */
  private showPage<T extends FuiComponent>(page: number): T {
    selectPage(this, 'page', page)
    return this.ldrRight.component as T
  }

  /** `first`: the first of several consecutive rows with the same question. */
  private onPageClick(first: FAQTypeData): void {
    const chat = this.showPage(QUESTIONS).getChild<FuiList>('lstRight')
    // The page is switched before this check, but a second tap on the same question keeps the
    // bubbles and the scroll position.
    if (first === this.curPage) return
    this.curPage = first
    // An answer can be higher than the view, and a tap would bring its first line back.
    chat.scrollItemToViewOnClick = false
    chat.removeChildren(0, -1, true)
    const rows = FAQConfig.inst.dicList
    // Starts at the tapped row and stops at the first other question. With rows A, A, A, B a tap
    // on A makes three bubbles.
    for (const row of rows.slice(rows.indexOf(first))) {
      if (row.question !== first.question) break
      const bubble = this.createObject<MyChat | AIChat>(row.qa === ASKED ? 'MyChat' : 'AIChat')
      if (bubble) chat.addChild(bubble).setData(row)
    }
    chat.scrollToView(0, false, true)
  }

  private showStrategies(): void {
    this.strategy = this.showPage<Strategy>(STRATEGIES)
    this.tree.clearSel()
    // Without this, a tap on the question shown before would count as a repeat and its chat
    // wouldn't be built anew.
    this.curPage = undefined
    this.strategy.updateList(true)
  }

  private refreshButtons(): void {
    const seen = MVCMgr.inputCacheProxy.strategyCanGetList ?? []
    this.btnQA.visible = !hasWikiFlag(WikiFlag.QuizPaid)
    selectPage(this.btnQA, 'new', !hasWikiFlag(WikiFlag.QuizOpened))
    selectPage(
      this.btnStra,
      'new',
      claimable().some((id) => !seen.includes(id)),
    )
  }
}

/**
 * The ids become strings here, so that `includes` compares like with like against the stored ones.
 */
function claimable(): string[] {
  return TownWikiConfig.inst.getStrategyCanGetList().map(({ id }) => String(id))
}
