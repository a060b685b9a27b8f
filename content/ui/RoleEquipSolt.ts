/*
 * Builds the dialog that tells the player a role's level has opened a new equipment slot. A plain
 * panel lies at the back, and uiCom above it carries the figure, the level and the buttons.
 */
import { button, dialog, glow, holder, markButton, panel, part, text, theme, uiPackage } from './kit/index'

/**
 * Shared by the dialog and uiCom, so positions inside uiCom are also positions in the dialog.
 */
const SIZE = { w: 760, h: 500 }

/**
 * Page 0 of campC shows no glow, page 1 the human and page 2 the ghost colour. dbBox is a point
 * near the lower middle of dbCom.
 */
const uiCom = part(
  'uiCom',
  { ...SIZE, opaque: false, controllers: { campC: 3 } },
  markButton('btnClose', 'close', { x: 670, y: 18 }),
  ...[theme.camp.human, theme.camp.ghost].map((color, i) => glow(300, { x: 50, y: 150, alpha: 0.3, show: { campC: i + 1 } }, color)),
  part('dbCom', { x: 40, y: 124, w: 320, h: 320, opaque: false }, holder('dbBox', 2, 2, { x: 160, y: 318, scale: 0.8 })),
  holder('namePos', 320, 64, { x: 40, y: 124 }),
  text('', '角色等级达到', { color: 'dim', x: 390, y: 150, w: 330, align: 'center' }),
  text('txtLevel', '', { style: 'title', size: 64, color: 'accent', x: 390, y: 192, w: 330, align: 'center' }),
  text('', '有新的装备槽可以使用了', { x: 390, y: 296, w: 330, align: 'center' }),
  button('btnGo', '前往装备', { style: 'primary', x: 445, y: 396, w: 220 }),
)

/**
 * The dialog's own close button is off, since uiCom brings btnClose.
 */
const MainUI = dialog('新的装备槽', { icon: 'unlock', close: false, ...SIZE }, part('bgCom', { x: 40, y: 116, w: 320, h: 344 }, panel({ at: 'fill' })), uiCom)

uiPackage('RoleEquipSolt', { MainUI })
