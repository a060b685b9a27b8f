/*
 * Lays out a strip of reward cards that is paged sideways, and the card itself. The screen's list
 * takes its cards by the name 'item', and the card's state controller decides which button or
 * words stand at its foot. Card width and gap feed the width of the list and its scroll step, so
 * paging follows when a card changes its size.
 */
import { bare, button, face, glow, holder, list, page, progress, screen, screenHead, text, uiPackage } from './kit/index'
import { rowFace, rowFaceWithGift } from './kit/surfaces'

/** Five cards on a usual screen, six on a wide phone, none of them cut. */
const CARD = { w: 204, h: 500 }
const GAP = 12
const ACTION = { at: 'bottom', y: -24, w: 168 } as const

/**
 * The pages of state are 0 to look, 1 to go and get it, 2 to claim, 3 claimed and 4 not reached.
 * Each page shows just one thing at the foot, so the three buttons can share ACTION. Pages 1 and 2
 * also get the face with the gift, and page 3 fades the icon.
 */
const item = bare(
  CARD.w,
  CARD.h,
  { cut: { y: 'even' }, controllers: { state: 5 } },
  face(rowFace(CARD.h), { at: 'fill' }),
  face(rowFaceWithGift(CARD.h), { at: 'fill', show: { state: [1, 2] } }),
  text('txtTitle', '', { style: 'heading', size: 24, y: 24, w: CARD.w, h: 72, align: 'center' }),
  glow(CARD.w, { y: 76, alpha: 0.3 }),
  holder('comIcon', 148, 148, { x: 28, y: 110, looks: { state: { 3: { alpha: 0.45 } } } }),
  holder('comTitle', 200, 44, { x: 2, y: 272 }),
  text('txtContent', '', { size: 20, color: 'dim', x: 2, y: 330, w: 200, align: 'center' }),
  progress('progress', { x: 18, y: 374, w: 168 }),
  button('btnLook', '查看', { ...ACTION, show: { state: 0 } }),
  button('btnGoGet', '前往领取', { ...ACTION, style: 'primary', show: { state: 1 } }),
  button('btnGet', '领取', { ...ACTION, style: 'primary', show: { state: 2 } }),
  text('', '已领取', { style: 'heading', color: 'good', y: 426, w: CARD.w, align: 'center', show: { state: 3 } }),
  text('', '未达成', { style: 'heading', color: 'off', y: 426, w: CARD.w, align: 'center', show: { state: 4 } }),
)

/** The paging buttons scroll by 13.3 steps: five cards. */
const step = (5 * (CARD.w + GAP)) / 13.3

/**
 * The list is 5 * 216 - 12 = 1068 wide, five cards without a gap after the last. A page is 1080
 * with that gap, so the step is about 81.2. The page controller is 0 at the start, 1 between and 2
 * at the end, which hides the button that leads nowhere.
 */
const MainUI = screen(
  { cut: { x: 640, y: 400 }, controllers: { page: 3 } },
  page(),
  ...screenHead('btnClose', 'achieve', '奖励一览'),
  text('', '已有的角色和皮肤换成20精粹', { size: 20, color: 'dim', at: 'top', y: 98 }),
  list('lstItem', 'item', {
    axis: 'x',
    x: 106,
    y: 138,
    w: 5 * (CARD.w + GAP) - GAP,
    h: CARD.h + 16,
    gap: GAP,
    select: 'none',
    scroll: { step, bars: 'none' },
  }),
  button('btnPageUp', '', { mark: 'back', at: 'left', x: 12, y: 28, w: 56, show: { page: [1, 2] } }),
  button('btnPageDown', '', { mark: 'next', at: 'right', x: -12, y: 28, w: 56, show: { page: [0, 1] } }),
)

uiPackage('RewardGuide', { MainUI, item })
