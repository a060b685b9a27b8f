/*
 * Declares a package holding one component, the discount news built by discountNews.
 */
import { uiPackage } from './kit/index'
import { discountNews } from './Store/treasureWindows'

uiPackage('StoreTreasureZhe', { TreasureZheAni: discountNews() })
