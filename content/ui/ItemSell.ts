/*
 * Builds the dialog for selling an item from the shared amountDialog, adding a row with the money
 * it brings.
 */
import { icon, text, theme, uiPackage } from './kit/index'
import { amountDialog } from './kit/itemScreens'

uiPackage('ItemSell', {
  ItemSellUI: amountDialog(
    '出售物品',
    'money',
    '出售',
    text('', '可获得', { color: 'dim', x: 256, y: 368 }),
    icon('money', 30, theme.currency.money[1], { x: 334, y: 370 }),
    text('txtSellPrice', '', { style: 'number', x: 372, y: 369, w: 160 }),
  ),
})
