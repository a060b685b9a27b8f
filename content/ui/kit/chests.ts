/** Boxes of wood, copper and gold: closed, open, and the place of one that isn't there. */
import type { PictureAsset } from './pictures'
import { drawing } from './pictures'
import { box, clipped, disc, path, softDisc } from './svg'
import { theme } from './theme'

/**
 * All paths below are drawn in these units and are symmetric about x 116, so another size means
 * drawing them anew.
 */
export const CHEST = { w: 232, h: 240 }

interface Make {
  name: string
  /**
   * Fills may be a pair of colours, as in `A > B`.
   */
  planks: string
  /** Between planks, and inside. */
  dark: string
  /**
   * Also fills the rim between lid and body.
   */
  bands: string
  lock: string
}

/** By level. */
export const CHESTS: Make[] = [
  { name: '木宝箱', planks: '#C08D52 > #8A5C2E', dark: '#4A2C14', bands: '#8B96BC > #4F5A84', lock: '#E6EAF6 > #8B96BC' },
  { name: '铜宝箱', planks: '#E09468 > #A85836', dark: '#6A2E1A', bands: '#8FD3B6 > #3F8A72', lock: '#FFE9B0 > #C98E3A' },
  { name: '金宝箱', planks: '#FFDD7C > #D0912A', dark: '#8A5412', bands: '#E2553D > #8E2418', lock: '#FFF6D2 > #DDB05A' },
]

const BODY = 'M14 138H218L208 230Q207 236 201 236H31Q25 236 24 230Z'
/**
 * The lid ends at y 134 and the body begins at 138. The rim, from 130 to 144, covers the gap.
 */
const LID = 'M10 134C10 84 46 62 116 62C186 62 222 84 222 134Z'
const RAISED = 'M12 138L8 52C8 20 46 6 116 6C186 6 224 20 224 52L220 138Z'
/**
 * Lies about 17 units inside `RAISED`, which leaves a border of wood around the opening.
 */
const HOLLOW = 'M28 136L25 60C26 36 56 24 116 24C176 24 206 36 207 60L204 136Z'

/**
 * Seams run across the full width and joints are 30 long, whatever the outline, so the result has
 * to be clipped. A joint at y 138 ends on the seam at 168.
 */
function planks(ys: number[], joints: [x: number, y: number][], dark: string): string {
  const lines = ys.map((y) => `M0 ${y}H232`).join('') + joints.map(([x, y]) => `M${x} ${y}V${y + 30}`).join('')
  return path(lines, 'none', { line: dark, width: 2, lineAlpha: 0.45 })
}

function bandsOf(y: number, h: number, bands: string): string {
  // The centres of the two bands, 39 + 11 and 171 + 11. Each band has a light rivet 12 below its
  // top and a dark one 12 above its foot.
  const rivets = [50, 182].map((x) => disc(x, y + 12, 3, '#FFFFFF', { alpha: 0.55 }) + disc(x, y + h - 12, 3, '#000000', { alpha: 0.3 })).join('')
  return box(39, y, 22, h, 0, bands) + box(171, y, 22, h, 0, bands) + rivets
}

function treasure(): string {
  const coin = (x: number, y: number, r: number) =>
    disc(x, y, r, '#FFF0B8 > #E8A838', { line: '#A8701E', width: 1.5 }) + box(x - r * 0.32, y - r * 0.32, r * 0.64, r * 0.64, 1, '#A8701E')
  const heap = path('M30 140C50 104 90 96 116 96C142 96 182 104 202 140Z', '#F7C85A > #C98428')
  return `${softDisc(116, 104, 110, 84, '#FFF3C8', 0.95)}${heap}${coin(62, 122, 11)}${coin(88, 110, 13)}${coin(146, 108, 13)}${coin(172, 122, 11)}${coin(117, 117, 14)}`
}

/**
 * `dark` has to be a single colour, because the hollow appends a second one to it.
 */
function draw({ planks: wood, dark, bands, lock }: Make, isOpen: boolean): string {
  const edge = { line: dark, width: 3, lineAlpha: 0.7 }
  const body =
    path(BODY, wood, edge) +
    clipped(
      'body',
      BODY,
      planks(
        [168, 202],
        [
          [92, 138],
          [140, 168],
          [84, 202],
        ],
        dark,
      ) + bandsOf(138, 100, bands),
    )
  const closed = () =>
    path(LID, wood, edge) +
    clipped(
      'lid',
      LID,
      planks(
        [88, 112],
        [
          [104, 60],
          [136, 88],
        ],
        dark,
      ) +
        bandsOf(60, 76, bands) +
        softDisc(90, 66, 80, 18, '#FFFFFF', 0.5),
    )
  // The treasure is clipped to the raised lid and not to the hollow, so its light also falls on
  // the wooden border.
  const open = () => path(RAISED, wood, edge) + path(HOLLOW, `${dark} > #1A0E08`) + clipped('hollow', RAISED, treasure())
  const rim = box(6, 130, 220, 14, 5, bands) + box(10, 131.5, 212, 3, 1.5, '#FFFFFF', { alpha: 0.4 })
  const shield = path('M96 120H136V156Q136 166 116 176Q96 166 96 156Z', lock, { line: dark, width: 2 })
  const keyhole = isOpen ? '' : disc(116, 141, 6, '#241208') + path('M113 143H119L121 158H111Z', '#241208')
  // The order hides the joins: the body covers the foot of the lid, the rim covers both, and the
  // shield lies over the rim.
  return (isOpen ? open() : closed()) + body + rim + shield + keyhole
}

export function chest(level: number, isOpen = false): PictureAsset {
  // `level` has to be 0, 1 or 2, as `draw` can't take apart a missing entry. The name tells level
  // and state apart: `chest(1, true)` is `chest.1.open`.
  return drawing(CHEST.w, CHEST.h, draw(CHESTS[level], isOpen), { name: `chest.${level}.${isOpen ? 'open' : 'closed'}` })
}

export const noChest = drawing(
  CHEST.w,
  CHEST.h,
  path(`${LID}M10 134L24 236H208L222 134`, 'none', { line: theme.night[5], width: 2.5, more: 'stroke-dasharray="9 7" stroke-linejoin="round"' }),
  { name: 'chest.none' },
)
