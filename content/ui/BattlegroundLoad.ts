/*
 * Builds the battleground's loading screen, where `typeC` swaps the row of team seats for one
 * large figure while the heading and its sentence stay on both pages.
 */
import { skinLooks } from '#content/skinLooks'
import { brush, figure, part, text, uiPackage } from './kit/index'
import { loadingScreen, teamRow, teamSeats } from './kit/loading'

const UISkin = loadingScreen(
  { typeC: ['team', 'single'] },
  brush('菁英选拔', 68, { at: 'top', y: 28 }),
  text('', '迷雾步步收紧，只有最后的灯火能赢', { color: 'dim', at: 'top', y: 124 }),
  teamRow({ show: { typeC: 'team' } }),
  part('', { w: 1280, h: 720, show: { typeC: 'single' } }, figure(skinLooks[10101], 1.1, { x: 620, y: 520 })),
)

uiPackage('BattlegroundLoad', { UISkin, ...teamSeats('teal') })
