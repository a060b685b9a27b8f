/*
 * Declares the role page, which names its list item by the key StoreRoleListItem.
 */
import { uiPackage } from './kit/index'
import { cardOfferPrice, roleListItem, rolePage } from './Store/figures'

uiPackage('StoreRolePanel', { MainUI: rolePage('StoreRoleListItem'), StoreRoleListItem: roleListItem(true), PriceCom1: cardOfferPrice() })
