/*
 * Declares a grid page and its pack items, joined by the name SMoneyItem.
 */
import { uiPackage } from './kit/index'
import { cardPrice, gridPage, packItems } from './Store/goods'

uiPackage('StoreSmoneyPanel', { MainUI: gridPage('SMoneyItem'), ...packItems('smoney', 'SMoneyItem'), PriceCom: cardPrice() })
