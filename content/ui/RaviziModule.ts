/** A module to try things in. */
import { area, markButton, page, screen, seal, text, uiPackage, well } from './kit/index'

const MainMenu = screen(
  {},
  page(),
  seal('test', 48, { x: 24, y: 24 }),
  text('', '演示', { style: 'title', x: 88, y: 23 }),
  well({ at: 'fill', x: 24, y: 96 }, text('', '触摸区域', { color: 'dim', at: 'center' })),
  area('box', { at: 'fill', x: 24, y: 96 }),
  markButton('btnClose', 'close', { at: 'top-right', x: -20, y: 12 }),
)

uiPackage('RaviziModule', { MainMenu })
