/*
 * Builds the window around the activity pages: a column of activity tabs on the left, a short row
 * of tabs on top and an empty container of the size of PAGE for the chosen page. The type
 * controller picks the title, and loading picks a message behind the container. Two pairs of
 * transitions fade either the whole window or just the content.
 */
import { PAGE } from './kit/activity'
import {
  bare,
  button,
  dotPlace,
  drawing,
  holder,
  list,
  markButton,
  page,
  part,
  SELECTED,
  screen,
  seal,
  steps,
  tag,
  text,
  theme,
  uiPackage,
  well,
} from './kit/index'
import { face } from './kit/pictures'
import { appear, vanish } from './kit/results'
import { plainFace, rowFaceWithGift, slipFace, wellFace } from './kit/surfaces'
import { box, mark, marks } from './kit/svg'

/**
 * Shared by both kinds of tab. The selected one has dark words for the pale slip under them.
 */
const wordLooks = { button: { selected: { color: theme.ink[0] }, down: { color: theme.words.main } } }

/**
 * The selected tab has two faces, and gold decides between them. With the timeLimit badge the red
 * dot moves from 134, 4 to 144, 26, so that it doesn't cover the tag in the upper corner.
 */
const ActivityTab = bare(
  180,
  72,
  { as: 'radio', controllers: { badgeType: ['none', 'timeLimit'], isLast: 2, gold: 2 } },
  face(wellFace, { at: 'fill', show: { button: 'down' } }),
  face(slipFace(72), { at: 'fill', show: { ...SELECTED, gold: 0 } }),
  // Dark, because the code makes the words on it bright
  face(rowFaceWithGift(72), { at: 'fill', show: { ...SELECTED, gold: 1 } }),
  face(plainFace, { at: 'left', x: 10, w: 5, h: 40, show: SELECTED }, theme.seal[1]),
  text('title', '', { style: 'heading', at: 'left', x: 28, w: 140, color: 'dim', looks: wordLooks }),
  tag('', '限时', 'time', { at: 'top-right', y: -4, show: { badgeType: 'timeLimit' } }),
  holder('redDotBox', 30, 30, { x: 134, y: 4, touch: false, looks: { badgeType: { timeLimit: { x: 144, y: 26 } } } }),
)

const slip = drawing(44, 52, box(0, 0, 44, 52, 11, `${theme.paper[0]} > ${theme.paper[2]}`), { name: 'tab.top', slice: [16, 0, 16, 0] })
const TopTab = bare(
  112,
  52,
  { as: 'radio', controllers: { isFirst: 2 } },
  face(slip, { at: 'fill', show: SELECTED }),
  text('title', '', { style: 'heading', size: 24, at: 'fill', w: 112, h: 52, align: 'center', color: 'dim', looks: wordLooks }),
  dotPlace(80, -1),
)

const arrow = drawing(24, 24, mark(marks.down, 2, 2, 20, theme.brass[1]), { name: 'more' })
/**
 * Both hints use the one arrow that points down; the upper one is turned by 180 degrees.
 */
const scrollHint = (name: string, y: number, turn: number, at: 'top' | 'bottom') =>
  part(name, { x: 4, y, w: 180, h: 24, pivot: [0, at === 'top' ? 0 : 1, 1] }, face(arrow, { at, turn, pivot: [0.5, 0.5] }))

/** By kind of center. They begin with page 1. */
const KINDS = [
  ['活动', 'activity'],
  ['特惠', 'coupon'],
  ['新春', 'drum'],
]

/**
 * Lies over everything else as the last child of the window. It isn't opaque, so touches between
 * its buttons still reach the tabs and the content.
 */
const winFrame = part(
  'winFrame',
  { x: 20, w: 1240, h: 720, opaque: false, follow: { '': ['width', 'height'] } },
  markButton('btnBack', 'back', { y: 12 }),
  holder('moneyBox', 522, 64, { at: 'top-right', x: -4, y: 16 }),
  button('btnBindPhone', '绑定手机', { at: 'bottom-left', x: 4, y: -24, w: 180, parts: [dotPlace(156, -10)] }),
)

/**
 * The empty key means the window itself. hideContent and showContent touch only activityContainer,
 * so the tabs stay in view while pages change. showContent sets alpha back to 1 and lets the page
 * rise by 12 units.
 */
const transitions = {
  show: steps({ '': appear(0, 0.18) }),
  hide: steps({ '': vanish(0, 0.14) }),
  hideContent: steps({ activityContainer: vanish(0, 0.06) }),
  showContent: steps({
    activityContainer: [
      [0, { alpha: 0, y: 12 }],
      [theme.motion.tab[0], { alpha: 1, y: 0 }],
    ],
  }),
}

/**
 * Page 0 of type shows no title, and page 0 of loading no message, which is why both count from i
 * + 1. On page 1 of phone the list shrinks from 576 to 492 and the lower hint moves up by 76,
 * since btnBindPhone sits at the foot of the same column.
 */
const ActivityCenterMainWindow = screen(
  { cut: { x: 740, y: 400 }, controllers: { type: KINDS.length + 1, loading: 3, showQrcode: 2 }, transitions },
  page(),
  ...KINDS.flatMap(([title, sign], i) => [
    seal(sign, 48, { x: 104, y: 24, show: { type: i + 1 } }),
    text('', title, { style: 'title', x: 168, y: 23, show: { type: i + 1 } }),
  ]),
  well({ x: 260, y: 16, w: 460, h: 64 }),
  list('lstTop', 'TopTab', {
    axis: 'x',
    x: 266,
    y: 22,
    w: 448,
    h: 52,
    gap: 0,
    align: 'center',
    scroll: false,
    rows: { Announcement: '公告', RedeemPrize: '兑换码', OfficialAccount: '公众号', ShareGift: '分享' },
  }),
  part(
    'comTabs',
    { x: 20, w: 204, h: 720, opaque: false, controllers: { phone: 2 } },
    list('lstActivity', 'ActivityTab', { x: 4, y: 104, w: 180, h: 576, gap: 12, snap: true, scroll: { bars: 'none' }, looks: { phone: { 1: { h: 492 } } } }),
    scrollHint('lstActivityTopTip', 82, 180, 'top'),
    part('', { opaque: false, w: 204, h: 720, looks: { phone: { 1: { y: -76 } } } }, scrollHint('lstActivityBottomTip', 702, 0, 'bottom')),
  ),
  ...['正在点灯……', '这一页还没有打开，可以再点一次标签'].map((words, i) =>
    text('', words, { color: 'dim', x: 220, y: 380, w: PAGE.w, align: 'center', show: { loading: i + 1 } }),
  ),
  holder('activityContainer', PAGE.w, PAGE.h, { x: 220, y: 104, cut: { x: 0, y: 0 } }),
  winFrame,
)

// TopTab and ActivityTab are the names by which the two lists find their rows.
uiPackage('ActivityCenter', { ActivityCenterMainWindow, ActivityTab, TopTab })
