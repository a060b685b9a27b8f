/** The lobby's icon of the first purchase: a present, with the camp of the reward that it shows. */
import { face, icon, stone, theme, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyDot, lobbyIcon } from './kit/lobbyIcon'

const camps = ['human', 'ghost'] as const

const IconCom = tile(
  '',
  { ...LOBBY_ICON, controllers: { c1: [...camps] } },
  face(lobbyIcon('gift', '首充')),
  stone(26, theme.night[0], { x: 49, y: 27 }),
  ...camps.flatMap((camp) => [
    stone(22, theme.camp[camp], { x: 51, y: 29, show: { c1: camp } }),
    icon(camp, 16, theme.ink[0], { x: 54, y: 32, show: { c1: camp } }),
  ]),
  lobbyDot(),
)

uiPackage('FirstChargeIcon', { IconCom }, { bundle: 'gameIcon', folder: 'FirstChargeIcon' })
