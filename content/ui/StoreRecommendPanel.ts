/*
 * Declares the recommendation page, which refers to its price part by the key PriceCom1.
 */
import { uiPackage } from './kit/index'
import { largeOfferPrice, recommendItems, recommendPage } from './Store/figures'

uiPackage('StoreRecommendPanel', { MainUI: recommendPage('PriceCom1', true), PriceCom1: largeOfferPrice(), ...recommendItems(0.6) })
