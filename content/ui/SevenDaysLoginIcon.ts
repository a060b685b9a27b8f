/** The lobby's icon of the login rewards: it counts down to the next great one, and has a dot of its own. */

import { face, part, redDot, steps, stone, text, theme, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyIcon } from './kit/lobbyIcon'

const dot = (from: number, to: number) =>
  steps({
    dot: [
      [0, { scale: from }],
      [theme.motion.dot[0], { scale: to, ease: theme.motion.dot[1] }],
    ],
  })

/** The longest wait is that from day 3 to day 8. */
const WAITS = [1, 2, 3, 4, 5]

const IconCom = tile(
  '',
  { ...LOBBY_ICON, controllers: { daysRemain: WAITS.length + 1, role: 4, reverseReward: 2, stateC: 2 }, transitions: { t0: dot(1, 0), t1: dot(0, 1) } },
  face(lobbyIcon('signIn', '登录礼')),
  stone(26, theme.night[0], { x: 49, y: 27, show: { daysRemain: WAITS } }),
  ...WAITS.map((days) =>
    text('', String(days), { style: 'label', size: 18, color: 'accent', x: 49, y: 27, w: 26, align: 'center', show: { daysRemain: days } }),
  ),
  part('dot', { x: 52, y: -4, w: 24, h: 24, pivot: [0.5, 0.5] }, redDot()),
)

uiPackage('SevenDaysLoginIcon', { IconCom }, { bundle: 'gameIcon', folder: 'SevenDaysLoginIcon' })
