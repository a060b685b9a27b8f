/** The pages of the single-window store, by their names in its controller "ctrlPage". */
import { MoneyName, StorePage } from '#common/define/Enums'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { UiBinfenPanel } from '#modules/Store/unopened/panel/UiBinfenPanel'
import type { UiEMoneyPanel } from '#modules/Store/unopened/panel/UiEMoneyPanel'
import type { UiGoodsPanel } from '#modules/Store/unopened/panel/UiGoodsPanel'
import type { UiMoneyPanel } from '#modules/Store/unopened/panel/UiMoneyPanel'
import type { UiNewRoleStorePanel } from '#modules/Store/unopened/panel/UiNewRoleStorePanel'
import type { UiRecommendPanel } from '#modules/Store/unopened/panel/UiRecommendPanel'
import type { UiTreasurePanel } from '#modules/Store/unopened/panel/UiTreasurePanel'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'

/**
 * What a page is given when it opens: the caller's wishes, and what the store adds to them. Each
 * entry of the table picks out only the parts that it needs.
 */
export interface PageOpening extends StoreOpenParams {
  window: ModuleWindow
  /** true: another page was shown before. */
  isNew: boolean
}

/**
 * Hides the differences between the panels, whose own initView methods take different arguments,
 * so that the pages can be opened in one way.
 */
interface Page {
  /** For the log. */
  tabName: string
  /** The page whose currencies the bar shows. By default it shows the usual ones. */
  currencies?: StorePage
  /**
   * The result is unknown because the pages differ: the recharge page returns nothing, the others
   * pass on the promise of their panel. Code that waits for it has to allow for both.
   */
  initView(panel: FuiComponent, opening: PageOpening): unknown
  /** Selects the goods that the caller has asked for. */
  selectRole?(panel: FuiComponent, requests: StoreOpenParams): unknown
}

/** The recharge page in the statistics of icons. */
const RECHARGE_ICON = 1

/**
 * Builds the entries of the three pages that share one panel class. The page name is what tells
 * the panel which figures to show.
 */
const figures = (pageName: string, tabName: string): Page => ({
  tabName,
  initView: (panel: UiNewRoleStorePanel) => panel.initView(pageName),
  selectRole: (panel: UiNewRoleStorePanel, { gotoShopId }) => {
    // Without an id, or with 0, the panel keeps its own selection.
    if (gotoShopId) panel.selectRole(gotoShopId)
  },
})

/**
 * The value type includes undefined, so a name without an entry has to be dealt with before the
 * page is used.
 */
export const singleWindowPages: Readonly<Record<string, Page | undefined>> = {
  recommend: {
    tabName: '推荐',
    initView: (panel: UiRecommendPanel) => panel.initView(),
    // The request arrives in moneyType here, not in gotoShopId as on the figure pages.
    selectRole: (panel: UiRecommendPanel, { moneyType }) => panel.selectRole(moneyType),
  },
  human: figures('human', '五行者'),
  ghost: figures('ghost', '审判者'),
  skin: figures('skin', '皮肤'),
  item: { tabName: '物品', initView: (panel: UiGoodsPanel, { gotoShopId }) => panel.initView(gotoShopId) },
  money: { tabName: MoneyName.money, initView: (panel: UiMoneyPanel) => panel.initView() },
  smoney: { tabName: MoneyName.smoney, initView: (panel: UiMoneyPanel) => panel.initView() },
  emoney: {
    tabName: MoneyName.emoney,
    initView(panel: UiEMoneyPanel) {
      panel.initView()
      // Counts each opening. The panel's own initView returns early once it is filled, so the call
      // stands here, after it, and not inside the part that runs once.
      CMD.instance.staticsIcon(RECHARGE_ICON)
    },
  },
  treasure: {
    tabName: '夺宝',
    currencies: StorePage.Treasure,
    initView(panel: UiTreasurePanel, { window, pageParam }) {
      // Must come before initView, because the panel reaches the store's module through this
      // window.
      panel.parentWnd = window
      return panel.initView(pageParam)
    },
  },
  binfen: { tabName: '缤纷', currencies: StorePage.BinFen, initView: (panel: UiBinfenPanel, { isNew }) => panel.initView(isNew) },
}
