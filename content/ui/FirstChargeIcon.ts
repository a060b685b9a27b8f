/** The lobby's icon of the first purchase: a present, with the camp of the reward that it shows. */
import { holder, icon, picture, stone, theme, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyIcon } from './kit/lobbyIcon'

const camps = ['human', 'ghost'] as const

const IconCom = tile(
  '',
  { ...LOBBY_ICON, controllers: { c1: [...camps] } },
  picture('', lobbyIcon('gift', '首充')),
  stone(26, theme.night[0], { x: 50, y: 35 }),
  ...camps.flatMap((camp) => [
    stone(22, theme.camp[camp], { x: 52, y: 37, show: { c1: camp } }),
    icon(camp, 16, theme.ink[0], { x: 55, y: 40, show: { c1: camp } }),
  ]),
  holder('redDotBox', 30, 30, { x: 49, y: -7 }),
)

uiPackage('FirstChargeIcon', { IconCom }, { bundle: 'gameIcon', folder: 'FirstChargeIcon' })
