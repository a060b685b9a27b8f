/** The lobby's icon of the season pass, with the level and its bar. */
import { loop, picture, progress, steps, text, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyDot, lobbyIcon } from './kit/lobbyIcon'

/** The icon hops with its level and its bar, which lies close above the name. */
const hop = (height: number) => {
  const looks: [number, { y: number }][] = [
    [0, { y: 0 }],
    [0.4, { y: -height }],
    [0.8, { y: 0 }],
    [2.4, { y: 0 }],
  ]
  return loop(steps({ face: looks, txtLevel: looks, expBar: looks }))
}

const IconCom = tile(
  '',
  { ...LOBBY_ICON, controllers: { stateC: ['calling', 'quiet'] }, transitions: { t0: hop(0), t1: hop(4) } },
  picture('face', lobbyIcon('pass', '通行证')),
  text('txtLevel', '', { style: 'number', size: 18, color: 'main', outline: true, x: 0, y: -2, w: 36, align: 'center' }),
  progress('expBar', { x: 16, y: 45, w: 48, h: 8 }),
  lobbyDot(),
)

uiPackage('PassCheckIcon', { IconCom }, { bundle: 'gameIcon', folder: 'PassCheckIcon' })
