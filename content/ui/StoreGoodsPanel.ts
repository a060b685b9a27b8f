/*
 * Declares the goods page, which names its list item by the key GoodsListItem.
 */
import { uiPackage } from './kit/index'
import { cardPrice, goodsListItem, gridPage } from './Store/goods'

uiPackage('StoreGoodsPanel', { MainUI: gridPage('GoodsListItem'), GoodsListItem: goodsListItem(), PriceCom2: cardPrice() })
