/*
 * Builds a paper sheet that invites the player back tomorrow, with two figures to choose from and
 * a button to the story of each.
 */
import { skinLooks } from '#content/skinLooks'
import type { Box } from './kit/index'
import { bare, button, figure, panel, paper, pop, sheetHead, text, uiPackage } from './kit/index'

/**
 * Both stacks are 300 wide, so x 44 and 376 leave 32 between them and 44 at either edge of the
 * 720.
 */
function story(name: string, skinId: number, words: string, x: number): Box[] {
  return [
    panel({ x, y: 166, w: 300, h: 240 }),
    figure(skinLooks[skinId], 0.7, { x: x + 134, y: 388 }),
    button(name, words, { x: x + 30, y: 418, w: 240, h: 52 }),
  ]
}

const uiSkin = bare(
  720,
  600,
  { on: 'paper', pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out') } },
  paper({ at: 'fill' }),
  ...sheetHead('signIn', '明天也来点灯吧', 720),
  text('', '明天登录，可以从这两位里选一位永久同行', { y: 114, w: 720, align: 'center' }),
  ...story('btnHuman', 10201, '青禾的故事', 44),
  ...story('btnGhost', 30101, '残灯的故事', 376),
  button('btnCome', '明天一定来', { style: 'primary', at: 'bottom', y: -40, w: 260 }),
)

uiPackage('LandingTomorrow', { uiSkin })
