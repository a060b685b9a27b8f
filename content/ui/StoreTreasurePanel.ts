import { glow, uiPackage } from './kit/index'
import { accents } from './kit/theme'
import { stoneIcon, treasureItems, treasurePage } from './Store/treasure'
import { treasureWindows } from './Store/treasureWindows'

/** Placed from the screen's corner; the code keeps it as large as the screen. */
const bgImg = glow(1280, { x: -220, y: -104, h: 720, alpha: 0.12, touch: false }, accents.violet, 'bgImg')

uiPackage('StoreTreasurePanel', {
  MainUI: treasurePage('StoreTreasurePanel', bgImg),
  StoneIcon: stoneIcon(),
  ...treasureItems('treasureExchange'),
  ...treasureWindows(true),
})
