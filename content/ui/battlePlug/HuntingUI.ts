/** The panels of a hunt. */
import { BY_CENTRE, hudDisc, hudText, plate } from '../kit/hud'
import type { Place } from '../kit/index'
import { bare, brush, button, face, fade, icon, list, loader, part, picture, screen, text, theme, use, veil } from '../kit/index'
import { comeIn, passing, pivotFor, ringDrawing } from '../kit/notices'

// Code puts these three one below the other in the middle of the screen. They are drawn beside the portraits, because a hunt has few of those.
const BattleHuntingTaskUI = bare(
  360,
  160,
  { opaque: false, touch: false },
  plate({ x: 264, y: -2, w: 340, h: 56 }),
  text('descTxt', '', { style: 'label', size: 20, x: 274, y: 1, w: 320, h: 28, align: 'center' }),
  text('', '每队轮流当一回合审判者', { style: 'hint', x: 274, y: 27, w: 320, h: 24, color: 'dim', align: 'center' }),
  part('mc', { ...BY_CENTRE, x: 180, y: 120, w: 360, h: 80, transitions: { t0: passing(1.6) } }, brush('新的回合', 60, { at: 'center' })),
)

/**
 * The dark ring lies under the bright one at the same size, so the part of the circle that is not
 * yet filled can still be seen. The fill is set on 'img'.
 */
const eyeRing = () =>
  bare(
    54,
    54,
    { opaque: false },
    face(ringDrawing(54, theme.night[0], 4), { alpha: 0.8 }),
    picture('img', ringDrawing(54, theme.lamp[1], 4), { fill: 'radial' }),
  )
/**
 * Alike in looks, but two components, because the loader in BattleHuntingEyeUI changes its url
 * with the eye: this one while it is shut, HuntingRedBar while it is open.
 */
const HuntingBlueBar = eyeRing()
const HuntingRedBar = eyeRing()
/**
 * Centres a square of any size on 254, 44, so that disc, icon and ring share one middle: 48 starts
 * at 230, 20 and 54 at 227, 17.
 */
const eye = (size: number): Place => ({ x: 254 - size / 2, y: 44 - size / 2, w: size, h: size })
/**
 * The ring is loaded anew when c1 changes, so a fill set before belongs to the other ring and has
 * to be set again.
 */
const BattleHuntingEyeUI = bare(
  0,
  0,
  { opaque: false, touch: false, controllers: { c1: ['shut', 'open'] } },
  hudDisc(48, 'night', { ...eye(48), show: { c1: 'shut' } }),
  hudDisc(48, 'danger', { ...eye(48), show: { c1: 'open' } }),
  icon('dark', 28, 'dim', { ...eye(28), show: { c1: 'shut' } }),
  icon('sense', 32, 'main', { ...eye(32), show: { c1: 'open' } }),
  loader('circleComp', { ...eye(54), url: 'HuntingBlueBar', looks: { c1: { open: { url: 'HuntingRedBar' } } } }),
)

const HuntingChangeSkinTimeUI = bare(
  0,
  0,
  { opaque: false, touch: false },
  hudText('numTxt', '', { size: 40, color: 'accent', x: 286, y: -104, w: 96, h: 56, align: 'center' }),
)

/**
 * The green ring fills around the number; its fill is set on 'img', as with the eye's rings.
 */
const EvaluateCountItem = bare(
  48,
  48,
  { opaque: false },
  hudDisc(48),
  picture('img', ringDrawing(48, theme.words.good, 4), { fill: 'radial' }),
  text('numTxt', '', { style: 'label', size: 18, w: 48, h: 48, color: 'good', align: 'center' }),
)
/**
 * Five items of 48 fill the width of 240, and fewer are centred. The hint below is shown on
 * 'explained' only.
 */
const EvaluateCountUI = bare(
  240,
  78,
  { ...pivotFor([640, 403], [520, 584], 240, 78), opaque: false, touch: false, controllers: { c1: ['plain', 'explained'] } },
  list('list', 'EvaluateCountItem', { w: 240, h: 48, axis: 'x', align: 'center', scroll: false }),
  hudText('', '别被抓到，圆环转满就得分', { y: 50, w: 240, h: 28, align: 'center', show: { c1: 'explained' } }),
)

const ROW = 24
/**
 * Six places of 24 make up the 144 of the panel. Adding a place means raising that height in both
 * spots where it is written.
 */
const PLACES = [0, 1, 2, 3, 4, 5]
/**
 * Holds the middle column of a row, 100 to 156, and the tint that marks the player's own. Name and
 * score are not in here but in the panel.
 */
const BattleEvaluateRankItem = bare(
  220,
  ROW,
  { opaque: false, controllers: { bg: ['other', 'own'] } },
  veil(theme.element.water[2], 0.45, { show: { bg: 'own' } }),
  text('txt', '', { style: 'hint', x: 100, w: 56, h: ROW, align: 'center' }),
)
/**
 * The rows come before the names and scores, so the tint of the own row lies beneath those texts.
 * Names and scores are direct children called nameTxt0 to nameTxt5 and scoreTxt0 to scoreTxt5,
 * counted from 0, while the printed rank counts from 1.
 */
const BattleEvaluateRankUI = bare(
  220,
  144,
  { opaque: false, touch: false },
  plate({ w: 220, h: 144 }),
  ...PLACES.map((i) => use(`item${i}`, 'BattleEvaluateRankItem', { y: i * ROW })),
  ...PLACES.flatMap((i) => [
    text('', String(i + 1), { style: 'hint', x: 8, y: i * ROW, w: 14, h: ROW }),
    text(`nameTxt${i}`, '', { style: 'label', size: 18, x: 24, y: i * ROW, w: 76, h: ROW }),
    text(`scoreTxt${i}`, '', { style: 'label', size: 18, x: 154, y: i * ROW, w: 60, h: ROW, align: 'right' }),
  ]),
)

/**
 * There are two transitions called t0: the screen's fades everything in, and the one of 'skin'
 * brings in the panel. t1 fades the whole screen out.
 */
const HuntingThreeKill = screen(
  { opaque: false, transitions: { t0: fade(0, 1), t1: fade(1, 0) } },
  part(
    'skin',
    { at: 'center', w: 420, h: 232, pivot: [0.5, 0.5], transitions: { t0: comeIn() } },
    plate({ w: 420, h: 232 }),
    text('', '你被抓住了', { style: 'title', y: 24, w: 420, color: 'danger', align: 'center' }),
    text('', '你已经出局，等这一回合结束吧', { y: 84, w: 420, align: 'center' }),
    button('btn', '知道了', { style: 'primary', at: 'bottom', y: -24 }),
  ),
)

/**
 * Several of these are found by their key: the two rings by a loader, EvaluateCountItem by a list
 * and BattleEvaluateRankItem by use().
 */
export const items = {
  BattleHuntingTaskUI,
  HuntingBlueBar,
  HuntingRedBar,
  BattleHuntingEyeUI,
  HuntingChangeSkinTimeUI,
  EvaluateCountItem,
  EvaluateCountUI,
  BattleEvaluateRankItem,
  BattleEvaluateRankUI,
  HuntingThreeKill,
}
