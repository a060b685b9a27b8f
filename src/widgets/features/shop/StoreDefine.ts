import type { MoneyType, StorePage } from '#common/define/Enums'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { UserInfo } from '#models/vo/UserInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'

export const StoreDefine = {
  /** The module's name, which is also that of the shop's local event bus. */
  ModuleName: 'Store',
  /** The longest rays of the chart of attributes. */
  humanPropMaxArr: [300, 150, 900],
  ghostPropMaxArr: [300, 200, 900],
} as const

/** The `type` of goods whose icon is a package of its own. */
export const PACKAGE_ICON = 12

/** Events on the shop's local bus. */
export const StoreEvent = {
  GOTO_PAGE: 'GOTO_PAGE',
  CLICK_RECOMMEND_ITEM: 'CLICK_RECOMMEND_ITEM',
} as const

/** Notifications to the treasure tab. */
export const StoreNotes = {
  OPEN_STAR_BUY_BAG: 'OPEN_STAR_BUY_BAG',
  OPEN_OPEN_ZHE_ANI: 'OPEN_OPEN_ZHE_ANI',
} as const

/** `subPage` of the treasure page. */
export enum TreasureSubPage {
  Exchange = 1,
  StarBag,
}

export interface StoreOpenParams {
  gotoPage?: StorePage
  subPage?: number
  /** Goods to bring into view on the first page. */
  gotoShopId?: number
  /** The recommendations begin with something that is sold for this currency. */
  moneyType?: `${MoneyType}` | ''
  /** The prize that the treasure page selects. */
  pageParam?: number
  /** Goods whose purchase begins as soon as their page is open. */
  autoBuyShopId?: number
}

/** What the shop hands to the module of a tab. */
export interface StoreTabParams extends Pick<StoreOpenParams, 'gotoShopId' | 'subPage' | 'moneyType'> {
  container?: FuiComponent
  /** The tab calls it once its window is shown; the shop then moves that into the container. */
  onOpend?: (window?: ModuleWindow) => void
  selID?: number
  /** Which of the three role tabs it is. */
  pageName?: string
}

/** The body of `USER_DATA_UPDATE`. */
export interface UserUpdate {
  data?: Partial<UserInfo>
}

/** The body of `PAY_SUCC`; after a reconnect it names no product. */
export interface Payment {
  data?: { productID?: number }
}
