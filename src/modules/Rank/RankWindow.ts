/*
 * Shows the rankings by menu page, tab and display mode, with a banner that describes the current
 * list. Changes of menu or tab lead to load, which passes the role page to RankRolePage and has
 * mainBoard show the other pages. Both boards report the row they have drawn to describe, which
 * ignores a board that is not in front. onStartUp clears both boards, so lists kept from an
 * earlier opening are requested again. The refresh button goes through load too, but asks for
 * fresh data.
 */
import { Config } from '#common/Config'
import { DISPLAY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { Click, Controller } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { RankBoard } from '#modules/Rank/RankBoard'
import { RankBonusRuleWindow } from '#modules/Rank/RankBonusRuleWindow'
import { RankRolePage } from '#modules/Rank/RankRolePage'
import { RankItem1, RankItem2, RankItemMy, RankStarCom } from '#modules/Rank/rankItems'
import { FIRST_VALUE_PAGE, isGradeList, PAGES, periodLabel, ROLE_PAGE, rankNameOf } from '#modules/Rank/rankPages'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { RankingTypeData } from '#tables/readers/RankingConfig'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { Cooldown } from '#widgets/features/Cooldown'
import { selectPage } from '#widgets/selectPage'

/** A window with the help; a tap anywhere closes it. */
class RankHelpWindow extends MyModuleWindow {
  @Click()
  onTap(): void {
    this.dispose()
  }
}

export class RankWindow extends MyModuleWindow {
  override showModal = false
  private lstRank!: FuiList
  private comDown!: RankItemMy
  private comRole!: RankRolePage
  private comLeft!: FuiComponent
  private comBanner!: FuiComponent
  private txtTitle!: FuiTextField
  private labRankTime!: FuiTextField
  private btnBack!: FuiButton
  private typeBtn!: FuiButton
  private btnTCZ?: FuiButton
  @Controller('page', 'comLeft') private menu!: FuiController
  @Controller('c1', 'comBanner') private tabs!: FuiController

  declare private mainBoard: RankBoard
  private display = DISPLAY_TYPE.dan
  private readonly refreshes = new Cooldown(1, '点击太频繁啦，请稍后再试哦')

  /**
   * Follows the menu at the moment of the call, so bonus rules and descriptions refer to the list
   * that the player sees.
   */
  private get board(): RankBoard {
    return this.menu.selectedIndex === ROLE_PAGE ? this.comRole.board : this.mainBoard
  }

  protected override initComponents(): void {
    // The keys are the names of the components in the UI package. Both bottom rows share one
    // class, and the rows of the role page are plain RankItem2.
    const rows = { RankItem1, RankItem2, RankItemRole: RankItem2, 排行榜down: RankItemMy, comRoleDown: RankItemMy }
    const classes = { ...rows, 段位组件: RankStarCom, 段位组件2: RankStarCom, comRole: RankRolePage }
    for (const [item, type] of Object.entries(classes)) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    this.mainBoard = new RankBoard(this.contentPane!, this.lstRank, this.comDown, (row) => this.describe(row))
    this.comRole.on(RankRolePage.UPDATE_LIST, (row: RankingTypeData) => this.describe(row))
    // Menu and tabs share one handler, because load reads both indices itself.
    for (const controller of [this.menu, this.tabs]) controller.onChanged(() => void this.load(false))
    if (this.btnTCZ && Config.iosGameReview) this.btnTCZ.visible = false
  }

  override onStartUp({ selectIdx = 0 }: { selectIdx?: number } = {}): void {
    this.resetClosing(this.getTransition('t1'))
    // Indices below FIRST_VALUE_PAGE or without an entry in PAGES end on page 2: 0 gives 2, 5
    // stays 5 and 99 gives 2.
    const page = PAGES[selectIdx] ? Math.max(selectIdx, FIRST_VALUE_PAGE) : FIRST_VALUE_PAGE
    this.mainBoard.clear()
    this.comRole.clear()
    // Scrolls by the distance between the old and the new page, so it has to run before
    // selectedIndex changes.
    this.comLeft.scrollPane?.scrollDown(page - this.menu.selectedIndex)
    // Selecting the page that is already selected triggers no change event, so the load has to be
    // started by hand; otherwise the event does it.
    if (this.menu.selectedIndex === page) void this.load(false)
    else this.menu.selectedIndex = page
  }

  /**
   * Resolves to true if an answer was loaded and its list is still the chosen one. A list that is
   * already known resolves to false unless isFresh is set. The role page ignores isFresh and
   * always reloads.
   */
  private load(isFresh: boolean): Promise<boolean> {
    const [page, tab] = [this.menu.selectedIndex, this.tabs.selectedIndex]
    for (const part of [this, this.comBanner]) selectPage(part, 'page', page)
    if (page === ROLE_PAGE) return this.comRole.loadPage(tab)
    // Set before show, which fills the list with rows of this kind. The grade pages, below
    // FIRST_VALUE_PAGE, need the rows with stars.
    this.lstRank.defaultItem = FuiPackage.itemUrl(UIDefine.Rank, page < FIRST_VALUE_PAGE ? 'RankItem1' : 'RankItem2')
    return this.mainBoard.show(rankNameOf(page, tab, this.display), isFresh)
  }

  /** Only describes the list if its board is shown, because the other one may still get an answer. */
  private describe(row: RankingTypeData): void {
    if (row.id !== this.board.rankName) return
    selectPage(this.comBanner, 'showBonusBtn', row.clientArg?.showBonusBtn === 1)
    this.txtTitle.setVar('n', row.num).flushVars()
    this.labRankTime.text = isGradeList(row.id) && row.date ? periodLabel(row.date, ServerTime.instance.getServerDate()) : ''
  }

  $FRIEND_FOLLOW_ADD(): void {
    for (const board of [this.mainBoard, this.comRole.board]) board.updateFriends()
  }

  $FRIEND_FOLLOW_DEL(): void {
    this.$FRIEND_FOLLOW_ADD()
  }

  $FRIEND_FOLLOW_UPDATE(): void {
    this.$FRIEND_FOLLOW_ADD()
  }

  @Click('btnRefresh')
  async onRefresh(): Promise<void> {
    // The cooldown is asked first, so a refused tap sends no request. The success message waits
    // for load and stays away if the request failed or the player moved on to another list.
    if (this.refreshes.accepts() && (await this.load(true))) Toasts.show('成功刷新排行榜')
  }

  @Click('typeBtn')
  onDisplayType(): void {
    this.display = this.display === DISPLAY_TYPE.dan ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan
    // The button's pages count from 0, one less than the values of DISPLAY_TYPE.
    selectPage(this.typeBtn, 'type', this.display - 1)
    // Only pages with freeLists change their list: on the second tab of page 8 "19" becomes "25".
    // Elsewhere the name stays the same.
    void this.load(false)
  }

  @Click('btnRankBonus')
  onBonusRules(): void {
    const row = RankingConfig.inst.getTypeData(this.board.rankName)
    // The first title of the first reward stands for the whole window; a ranking without one gets
    // the message instead.
    const title = row?.bonusArg?.reward[0]?.titleList?.[0]
    if (title) this.moduleMediator.openModuleWindow(RankBonusRuleWindow, 'RankBonusRule', { showLoading: true, startArgs: [row, title.id] })
    else Toasts.show('奖励未配置')
  }

  @Click('btnHelp')
  onHelp(): void {
    const { help } = PAGES[this.menu.selectedIndex]
    if (help) this.moduleMediator.openModuleWindow(RankHelpWindow, help, { showLoading: true })
  }

  @Click('btnBack')
  onBack(): void {
    // Blocks a second tap while the closing transition plays. Touch is given back before closing,
    // so the button works when the window is opened again.
    this.btnBack.touchable = false
    this.getTransition('t1').play(() => {
      this.btnBack.touchable = true
      this.closeWindow()
    })
  }
}
