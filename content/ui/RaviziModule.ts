/** A module to try things in. */
import { area, markButton, page, part, screen, seal, text, uiPackage, well } from './kit/index'

/**
 * Both the visible well and the touch area 'box' take this rectangle, so what the player sees and
 * what answers a touch stay together when it changes.
 */
const FIELD = { x: 24, y: 96, w: 1232, h: 600, follow: { '': 'size' } } as const

const MainMenu = screen(
  {},
  page(),
  seal('test', 48, { x: 24, y: 24 }),
  text('', '演示', { style: 'title', x: 88, y: 23 }),
  part('', FIELD, well({ at: 'fill' }, text('', '触摸区域', { color: 'dim', at: 'center' }))),
  area('box', FIELD),
  markButton('btnClose', 'close', { at: 'top-right', x: -20, y: 12 }),
)

uiPackage('RaviziModule', { MainMenu })
