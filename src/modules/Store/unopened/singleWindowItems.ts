import { EmoneyBtn } from '#modules/Store/unopened/panel/EmoneyBtn'
import { PoolItem } from '#modules/Store/unopened/panel/PoolItem'
import { TreasureBannerCom } from '#modules/Store/unopened/panel/TreasureBannerCom'
import { UiBinfenPanel } from '#modules/Store/unopened/panel/UiBinfenPanel'
import { UiCurrencyGoodsItem } from '#modules/Store/unopened/panel/UiCurrencyGoodsItem'
import { UiEMoneyPanel } from '#modules/Store/unopened/panel/UiEMoneyPanel'
import { UiGoodsPanel } from '#modules/Store/unopened/panel/UiGoodsPanel'
import { UiMoneyPanel } from '#modules/Store/unopened/panel/UiMoneyPanel'
import { UiNewRoleListItemStore } from '#modules/Store/unopened/panel/UiNewRoleListItemStore'
import { UiNewRoleStorePanel } from '#modules/Store/unopened/panel/UiNewRoleStorePanel'
import { UiPropMap } from '#modules/Store/unopened/panel/UiPropMap'
import { UiRecommendItem } from '#modules/Store/unopened/panel/UiRecommendItem'
import { UiRecommendPanel } from '#modules/Store/unopened/panel/UiRecommendPanel'
import { UiRecommendRoleItem } from '#modules/Store/unopened/panel/UiRecommendRoleItem'
import { UiSMoneyPanel } from '#modules/Store/unopened/panel/UiSMoneyPanel'
import { UiTreasurePanel } from '#modules/Store/unopened/panel/UiTreasurePanel'
import { UIPageBtn } from '#modules/Store/unopened/UIPageBtn'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { StoreBinfenItem } from '#widgets/features/shop/binfen/StoreBinfenItem'
import { StoreGoodsListItem } from '#widgets/features/shop/goods/StoreGoodsListItem'
import { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'
import { StoreVipCom } from '#widgets/features/shop/recharge/StoreVipCom'
import { PriceCom } from '#widgets/money/PriceCom'

/** Each class of the single-window store with its package items. Cells that behave like those of the shop's tabs use the same classes. */
export const singleWindowItems: readonly [FuiClass, ...items: string[]][] = [
  [UIPageBtn, 'BtnPage2'],
  [PriceCom, 'PriceCom', 'PriceCom1', 'PriceCom2', 'PriceCom3', 'PriceCom4'],
  [UiPropMap, 'PropMap'],
  [UiRecommendPanel, 'RecommendPanel'],
  [UiRecommendRoleItem, 'RecommendRoleItem'],
  [UiRecommendItem, 'RecommendItem'],
  [UiNewRoleStorePanel, 'NewRolePanel'],
  [UiNewRoleListItemStore, 'NewRoleListItem'],
  [UiGoodsPanel, 'GoodsPanel'],
  [StoreGoodsListItem, 'GoodsListItem'],
  [UiMoneyPanel, 'MoneyPanel'],
  [UiSMoneyPanel, 'SMoneyPanel'],
  [UiCurrencyGoodsItem, 'MoneyItem', 'SMoneyItem'],
  [UiEMoneyPanel, 'EMoneyPanel'],
  [StoreVipCom, 'vipCom'],
  [StoreMonthGiveItem, 'giveItem'],
  [EmoneyBtn, 'Emoney6', 'Emoney18', 'Emoney30', 'Emoney98', 'Emoney328', 'Emoney648'],
  [UiTreasurePanel, 'TreasurePanel'],
  [TreasureBannerCom, 'comBanner'],
  [PoolItem, 'PoolItem'],
  [UiBinfenPanel, 'BinfenPanel'],
  [StoreBinfenItem, 'BinfenItem'],
]
