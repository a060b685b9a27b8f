/*
 * Builds the dialog for using an item, the shared amountDialog plus a close mark.
 */
import { markButton, uiPackage } from './kit/index'
import { amountDialog } from './kit/itemScreens'

uiPackage('ItemUse', { ItemUseUI: amountDialog('使用物品', 'use', '使用', markButton('closeBtn', 'close', { x: 610, y: 18 })) })
