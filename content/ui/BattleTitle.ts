/*
 * Builds the window that announces an earned battle title, the row used in its list, and one medal
 * component for each title. All of them follow the order of BATTLE_TITLES: the entry at index i
 * belongs to page i + 1 of `title` and to the medal `icon_${i + 1}`. No entry is tied to page 0.
 */
import { area, bare, brush, face, glow, holder, icon, list, page, part, roundSlot, screen, steps, text, uiPackage } from './kit/index'
import { appear, BATTLE_TITLES, fading, stamp, titlePages, vanish } from './kit/results'
import { rowFace, rowFaceWithGift } from './kit/surfaces'

const medal = (sign: string) =>
  bare(
    240,
    240,
    { opaque: false, transitions: { t0: steps({ '': stamp(0) }) } },
    glow(480, { at: 'center' }),
    roundSlot(220, { at: 'center' }),
    icon(sign, 140, undefined, { at: 'center' }),
  )

/**
 * The plain face has no condition and stays underneath; the selected face is drawn over it.
 * `title` is left empty for a second line below the name.
 */
const BattleTitleListItem = bare(
  260,
  84,
  { as: 'radio', controllers: titlePages },
  face(rowFace(84), { at: 'fill' }),
  face(rowFaceWithGift(84), { at: 'fill', show: { button: 'selected' } }),
  ...BATTLE_TITLES.flatMap(([name, sign], i) => [
    icon(sign, 48, undefined, { x: 16, y: 18, show: { title: i + 1 } }),
    text('', name, { style: 'label', x: 78, y: 12, show: { title: i + 1 } }),
  ]),
  text('title', '', { style: 'hint', x: 78, y: 44, w: 172 }),
)

/**
 * Taps on the words, the icon and the tip fall through to touchContinueArea, because each of them
 * turns touch off.
 */
const BattleTitleWindow = screen(
  {
    transitions: {
      ...fading,
      showIcon: steps({ iconContainer: appear(0), tipCom: appear(0.1), tfCount: appear(0.2) }),
      hideIcon: steps({ iconContainer: vanish(), tipCom: vanish(), tfCount: vanish() }),
    },
  },
  page(),
  area('touchContinueArea', { at: 'fill' }),
  text('', '获得称号', { style: 'title', at: 'top', y: 36, w: 400, align: 'center', touch: false }),
  // The icon's middle comes to its corner.
  holder('iconContainer', 0, 0, { at: 'center', y: -130, touch: false }),
  part(
    'tipCom',
    { at: 'center', y: 56, w: 520, h: 110, touch: false, controllers: titlePages },
    ...BATTLE_TITLES.map(([name], i) => brush(name, 84, { at: 'center', show: { title: i + 1 } })),
  ),
  text('tfCount', '', { style: 'heading', color: 'accent', at: 'center', y: 136, w: 800, align: 'center', touch: false }),
  list('lstTitle', 'BattleTitleListItem', { at: 'center', y: 230, w: 1100, h: 84, axis: 'x', gap: 16, align: 'center' }),
  text('', '点击空白处继续', { style: 'hint', at: 'bottom', y: -28, w: 300, align: 'center', touch: false }),
)

/**
 * Counting from 1 keeps the medals in step with the pages: the first title is page 1 and icon_1.
 */
const medals = Object.fromEntries(BATTLE_TITLES.map(([, sign], i) => [`icon_${i + 1}`, medal(sign)]))
uiPackage('BattleTitle', { BattleTitleWindow, BattleTitleListItem, ...medals })
