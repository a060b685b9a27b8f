/** The lobby's icon of the next mode or map. */
import { bare, glow, holder, icon, loop, part, pulse, roundSlot, text, tile, uiPackage } from './kit/index'

const SIZE = { w: 80, h: 84 }

const MODES = {
  Training: ['gym', '训练场'],
  Battleground: ['achieve', '菁英选拔'],
  PalaceMap: ['gate', '地宫'],
  Custom: ['mode', '自定义'],
  FactoryMap: ['map', '工厂'],
  Match5v1: ['title', '段位赛'],
}

const look = ([sign, title]: string[]) => [
  roundSlot(60, { at: 'top' }),
  icon(sign, 36, undefined, { at: 'top', y: 11 }),
  text('', title, { style: 'label', size: 18, at: 'bottom', w: SIZE.w, align: 'center', outline: true }),
]

const light = part('light', { at: 'top', y: -30, w: 120, h: 120, pivot: [0.5, 0.5] }, glow(120, { alpha: 0.9 }))

/** Each of them still, and breathing while its tip is new. */
const pictures = Object.entries(MODES).flatMap(([name, mode]) => [
  [name, bare(SIZE.w, SIZE.h, {}, ...look(mode))],
  [`${name}Ani`, bare(SIZE.w, SIZE.h, { transitions: { t0: loop(pulse('light')) }, auto: ['t0'] }, light, ...look(mode))],
])

const ModeOrMapIcon = tile('', SIZE, holder('resPos', SIZE.w, SIZE.h, { touch: false }), holder('fingerBox', 1, 1, { x: 44, y: 34, touch: false }))

uiPackage('HudIcon', { ModeOrMapIcon, ...Object.fromEntries(pictures) }, { bundle: 'gameIcon', folder: 'HudIcon' })
