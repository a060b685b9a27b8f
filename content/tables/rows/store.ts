/*
 * Lists the store's tabs, each with its label and the panel module behind it. The order of the
 * array counts, because `orderId` is taken from it.
 */
import { StorePage } from '#common/define/Enums'
import { sample } from '../sample'
import { PRODUCTS, RECHARGES } from './shopRMB'

const SMONEY_PAGE = 5
/**
 * One product id for each recharge, counted up without gaps from `PRODUCTS.firstRecharge`.
 */
const shopRmbList = RECHARGES.map((_, i) => PRODUCTS.firstRecharge + i)

const tab = (id: number, btnTabName: string, moduleName: string, more: object = {}) => ({ id, btnTabID: id, btnTabName, moduleName, ...more })
/**
 * The three figure tabs share one panel, and `pageName` tells it which page to start with.
 */
const figures = (id: number, name: string, pageName: string) => tab(id, name, 'StoreRolePanel', { startParams: { pageName } })

/**
 * `orderId` starts at 0, so the recommendations get 0 and the last tab gets 9. Only the recharge
 * tab names products.
 */
export default sample(
  'store',
  [
    tab(StorePage.Recommend, '推荐', 'StoreRecommendPanel'),
    figures(StorePage.Human, '五行者', 'human'),
    figures(StorePage.Ghost, '审判者', 'ghost'),
    figures(StorePage.Skin, '皮肤', 'skin'),
    tab(StorePage.Item, '物品', 'StoreGoodsPanel'),
    tab(StorePage.BinFen, '缤纷', 'StoreBinfenPanel'),
    tab(StorePage.Treasure, '夺宝', 'StoreTreasurePanel'),
    tab(StorePage.EMoney, '充值', 'StoreEmoneyPanel', { extraParams: { shopRmbList } }),
    tab(StorePage.Money, '兑换', 'StoreMoneyPanel'),
    tab(SMONEY_PAGE, '青玉', 'StoreSmoneyPanel'),
  ].map((row, orderId) => ({ ...row, orderId })),
  { shopRMB: (row) => row.extraParams?.shopRmbList ?? [] },
)
