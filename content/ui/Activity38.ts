/*
 * Builds a login notice with two new skins side by side, each with its own button.
 */
import { skinLooks } from '#content/skinLooks'
import { loginNotice } from './kit/activityFamilies'
import { button, figure, stain, text, uiPackage } from './kit/index'

/**
 * Returns an array to be spread. Columns at 48 and 412, each 340 wide, leave 48 units on either
 * side of the 800 wide notice.
 */
const skin = (name: string, id: number, words: string, x: number) => [
  stain({ x, y: 118, w: 340, h: 380 }),
  figure(skinLooks[id], 0.8, { x: x + 160, y: 360 }),
  text('', words, { style: 'heading', x, y: 376, w: 340, align: 'center' }),
  button(name, '去看看', { x: x + 80, y: 420, w: 180 }),
]

const uiSkin = loginNotice(
  '新衣上架',
  { icon: 'skin', w: 800, h: 600 },
  ...skin('btnSeeBoy', 10803, '松涛 · 松间雪', 48),
  ...skin('btnSeeGirl', 11102, '石兰 · 春桃', 412),
)

uiPackage('Activity38', { uiSkin })
