/** The lobby's icon of the next mode or map. */
import { bare, face, glow, holder, loop, part, pulse, tile, uiPackage } from './kit/index'
import { LOBBY_ICON, lobbyIcon } from './kit/lobbyIcon'

const MODES = {
  Training: ['gym', '训练馆'],
  Battleground: ['elementCycle', '菁英选拔'],
  PalaceMap: ['gift', '贺礼'],
  Custom: ['mode', '自定义'],
  FactoryMap: ['gift', '贺礼'],
  Match5v1: ['title', '段位赛'],
}

const look = ([sign, title]: string[]) => face(lobbyIcon(sign, title))

const light = part('light', { at: 'top', y: -34, w: 120, h: 120, pivot: [0.5, 0.5] }, glow(120, { alpha: 0.9 }))

/** Each picture twice: still, and with "Ani" swelling, for as long as its tip is new. */
const pictures = Object.entries(MODES).flatMap(([name, mode]) => [
  [name, bare(LOBBY_ICON.w, LOBBY_ICON.h, {}, look(mode))],
  [`${name}Ani`, bare(LOBBY_ICON.w, LOBBY_ICON.h, { transitions: { t0: loop(pulse('light')) }, auto: ['t0'] }, light, look(mode))],
])

const ModeOrMapIcon = tile(
  '',
  LOBBY_ICON,
  holder('resPos', LOBBY_ICON.w, LOBBY_ICON.h, { touch: false }),
  // Small and high, above the words, and from the left, because the icon stands at the screen's right edge.
  holder('fingerBox', 1, 1, { x: 20, y: 12, scale: 0.66, mirrored: true, touch: false }),
)

uiPackage('HudIcon', { ModeOrMapIcon, ...Object.fromEntries(pictures) }, { bundle: 'gameIcon', folder: 'HudIcon' })
