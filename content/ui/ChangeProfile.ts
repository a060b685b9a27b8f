/*
 * Builds the dialog for changing the profile picture, a grid of radio cells.
 */
import { bare, chosen, dialog, holder, list, stain, tag, text, uiPackage } from './kit/index'

/**
 * The ring lies 5 outside the picture on each side. Six cells of 132 and five gaps of 4 fill the
 * list's 812 exactly.
 */
const HeadIcon = bare(
  132,
  132,
  { as: 'radio', on: 'paper', controllers: { isNewC: 2 } },
  stain({ x: 10, y: 10, w: 112, h: 112 }),
  holder('headPos', 112, 112, { x: 10, y: 10 }),
  chosen({ x: 5, y: 5, w: 122, h: 122, touch: false, show: { button: 'selected' } }),
  tag('', '新', 'news', { x: 90, y: 4, show: { isNewC: 1 } }),
)

const MainUI = dialog(
  '更换头像',
  { icon: 'profile', w: 900, h: 600 },
  list('headList', 'HeadIcon', { x: 44, y: 112, w: 812, h: 408, columns: 6, gap: 4 }),
  text('', '永久拥有一款皮肤，就能使用它的头像', { style: 'hint', y: 536, w: 900, align: 'center' }),
)

uiPackage('ChangeProfile', { MainUI, HeadIcon })
