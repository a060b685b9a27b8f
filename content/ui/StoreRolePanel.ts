import { uiPackage } from './kit/index'
import { cardOfferPrice, roleListItem, rolePage } from './Store/figures'

uiPackage('StoreRolePanel', { MainUI: rolePage('StoreRoleListItem'), StoreRoleListItem: roleListItem(), PriceCom1: cardOfferPrice() })
