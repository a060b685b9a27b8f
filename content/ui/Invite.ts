/*
 * Lays out the windows for inviting players, answering invitations and looking after small
 * circles, with the rows of their lists. The windows share one size, and small helpers place
 * avatars, row buttons, lists and the notes for empty lists, so that a change there reaches
 * several windows. Controllers choose what shows: "empty" swaps between a list's buttons and its
 * note, and the tabs turn the pages of "page" or "btnC". Lists find their rows by the names given
 * to uiPackage at the end.
 */
import type { Box } from './kit/index'
import {
  bare,
  button,
  check,
  dialog,
  icon,
  list,
  listRow,
  markButton,
  paper,
  part,
  progress,
  redDot,
  rich,
  row,
  sheetHead,
  stain,
  tabs,
  tag,
  text,
  uiPackage,
} from './kit/index'
import { darkScreen, emptyNote, gradeBadge, nameLine } from './kit/social'

const WINDOW = { w: 960, h: 620 }
/**
 * 80 narrower than the window, which leaves 40 on each side; the lists start at that x.
 */
const ROW = { w: 880, h: 92 }
/**
 * The y of the lowest buttons. Lists end 14 above it, at 510, unless they are given another end.
 */
const FOOT = 524

const head = () => part('imgHead', { x: 14, y: 12, w: 68, h: 68 })
/**
 * Places count from the right edge: 0 lies 14 from it and 1 lies 154. The step of 140 leaves 12
 * between buttons of 128.
 */
const action = (name: string, title: string, place: number, style?: 'primary' | 'danger') =>
  button(name, title, { style, at: 'right', x: -14 - 140 * place, w: 128 })
/**
 * Takes the y where the list ends, not its height: from 112 to 510 gives 398. So a list that
 * starts lower gets shorter and stays clear of the buttons.
 */
const rowsOf = (name: string, item: string, y: number, end = FOOT - 14) => list(name, item, { x: 40, y, w: ROW.w, h: end - y, select: 'none' })
/**
 * Shows on page 1 of "empty" and, with more conditions, when those hold as well: { btnC: 1 } asks
 * for an empty list on the second tab.
 */
const nothing = (sign: string, words: string, show: Record<string, number> = {}) => emptyNote(sign, words, { at: 'center', y: 20, show: { empty: 1, ...show } })

// --- inviting

const UserItem = listRow(
  ROW.w,
  ROW.h,
  { controllers: { sex: 3 } },
  head(),
  nameLine('labName', { x: 98, y: 14 }),
  text('labDistance', '', { style: 'hint', x: 98, y: 52, w: 180 }),
  gradeBadge('imgSection', 68, { x: 300, y: 12 }),
  text('labSection', '', { style: 'label', x: 376, y: 16, w: 130 }),
  icon('star', 20, 'accent', { x: 376, y: 53 }),
  text('labStar', '', { style: 'hint', color: 'accent', x: 400, y: 50, w: 90 }),
  text('', '胜场/场次', { style: 'hint', x: 540, y: 12 }),
  rich('txtCnt', '', { size: 20, x: 540, y: 42, w: 170, h: 38 }),
  action('btnInvite', '邀请', 0),
  progress('progCool', { at: 'right', x: -26, y: 24, w: 104, h: 10, max: 100, touch: false }),
)

/**
 * Two sets of tabs turn the same "page", and "vicinity" picks one: 0 with 附近, 1 without. The
 * shared tabs come first in both, so they keep pages 0 and 1. Both sets end at 852, before the
 * close mark at 870. At the lower left, btnChange and btnRefresh share a place and take turns by
 * "empty".
 */
const invitees = paper(
  { at: 'center', ...WINDOW },
  ...sheetHead('invite', '邀请队友', WINDOW.w),
  markButton('btnBack', 'close', { x: WINDOW.w - 90, y: 18 }),
  tag('', '自定义比赛', 'time', { x: 250, y: 40, show: { modeC: 1 } }),
  tabs('page', { tabRecomm: '推荐', tabFollow: '关注', tabNearby: '附近' }, { x: 420, y: 22, w: 432, show: { vicinity: 0 } }),
  tabs('page', { tabRecommOnly: '推荐', tabFollowOnly: '关注' }, { x: 560, y: 22, w: 292, show: { vicinity: 1 } }),
  rowsOf('lstUser', 'UserItem', 112),
  nothing('friends', '暂时没有可以邀请的人。去「好友」的「找朋友」里，可以按昵称或ID找人'),
  button('btnChange', '换一批', { x: 40, y: FOOT, w: 200, icon: 'refresh', show: { empty: 0 } }),
  button('btnRefresh', '刷新', { x: 40, y: FOOT, w: 200, icon: 'refresh', show: { empty: 1 } }),
  button('btnInviteAll', '一键邀请', { style: 'primary', x: 700, y: FOOT, w: 220, show: { empty: 0 } }),
)
/**
 * The controllers belong to the screen, while the conditions that name them stand in the sheet
 * inside it, so a name must be changed in both.
 */
const InviteUI = darkScreen({ page: 3, empty: 2, modeC: 2, vicinity: 2 }, invitees)

// --- being invited

const request = (...more: Box[]) =>
  listRow(
    ROW.w,
    ROW.h,
    { controllers: { new: 2 } },
    head(),
    redDot({ x: 68, y: 2, show: { new: 1 } }),
    text('labName', '', { style: 'number', size: 22, x: 98, y: 14, w: 200, touch: true }),
    text('labCamp', '', { size: 20, color: 'accent', x: 98, y: 48, w: 410 }),
    ...more,
    action('btnIgnore', '忽略', 1),
    action('btnAccept', '接受', 0, 'primary'),
  )

/**
 * The two buttons on the right end at 920, in line with the list's right edge, with 16 between
 * them.
 */
const InviteMsgUI = dialog(
  '组队邀请',
  { icon: 'invite', ...WINDOW, controllers: { empty: 2 } },
  rowsOf('lstMsg', 'InviteMsgItem', 112),
  nothing('invite', '还没有收到邀请'),
  check('btnRefuse', '只接受好友的邀请', { x: 40, y: FOOT }),
  button('btnClear', '清空', { x: 544, y: FOOT, w: 180, icon: 'delete' }),
  button('btnRefresh', '刷新', { x: 740, y: FOOT, w: 180, icon: 'refresh' }),
)

// --- small circles

const InviteMyCircleItem = listRow(
  ROW.w,
  ROW.h,
  {},
  head(),
  row({ at: 'left', x: 98, gap: 4, live: true }, text('labName', '圈主', { style: 'number' }), text('labCamp', '', { size: 24 })),
  text('txtState', '', { style: 'label', color: 'good', at: 'right', x: -170, w: 100, align: 'right' }),
  action('btnExit', '退出', 0, 'danger'),
)

/**
 * The list starts at 150 instead of 112 to leave room for txtTips above it. Each tab has its own
 * note for an empty list, and btnIgnore needs both the first tab and a list that isn't empty.
 */
const InviteSmallCircleUI = dialog(
  '小圈',
  { icon: 'tea', ...WINDOW, controllers: { btnC: 2, empty: 2 } },
  tabs('btnC', { btnRecive: '收到的邀请', btnMyCircle: '我的小圈' }, { x: 480, y: 22, w: 372 }),
  text('txtTips', '', { size: 20, color: 'dim', x: 40, y: 108, w: ROW.w }),
  rowsOf('circleList', 'InviteCircleItem', 150),
  nothing('tea', '还没有收到小圈邀请', { btnC: 0 }),
  nothing('tea', '你还没有加入小圈', { btnC: 1 }),
  check('btnShield', '不接收小圈邀请', { x: 40, y: FOOT }),
  button('btnIgnore', '全部忽略', { x: 720, y: FOOT, w: 200, show: { btnC: 0, empty: 0 } }),
)

/**
 * Captions at y 16 stand over their values at y 44 with the same x, so a column must be moved as a
 * pair. The last one ends at 690, before the button at 738.
 */
const CircleManagerItem = listRow(
  ROW.w,
  ROW.h,
  {},
  head(),
  text('txtName', '', { style: 'number', size: 22, at: 'left', x: 98, w: 240 }),
  text('', '最近在线', { style: 'hint', x: 370, y: 16 }),
  text('lastTime', '', { size: 20, x: 370, y: 44, w: 160 }),
  text('', '活跃度', { style: 'hint', x: 570, y: 16 }),
  text('activeLabel', '', { size: 20, color: 'accent', x: 570, y: 44, w: 120 }),
  action('btnKick', '踢出', 0, 'danger'),
)

/**
 * Page 0 of bgC lays a stain behind the line, and page 1 leaves it bare.
 */
const CircleMsgItem = bare(
  ROW.w,
  52,
  { on: 'paper', controllers: { bgC: 2 } },
  stain({ at: 'fill', show: { bgC: 0 } }),
  text('txtMsg', '', { at: 'left', x: 20, w: ROW.w - 40 }),
)

/**
 * No buttons stand at the foot here, so the list runs on to 620 - 36 = 584 and is 472 high.
 */
const CircleManagerWin = dialog(
  '小圈管理',
  { icon: 'tea', ...WINDOW, controllers: { btnC: 2 } },
  tabs('btnC', { btnMember: '成员', btnAction: '动态' }, { x: 560, y: 22, w: 292 }),
  rowsOf('msgList', 'CircleManagerItem', 112, WINDOW.h - 36),
)

// Both kinds of request come from one builder, and the badge is what sets InviteMsgItem apart. It
// fits at 514 to 582, between labCamp, which ends at 508, and btnIgnore, which starts at 598.
uiPackage('Invite', {
  UserItem,
  InviteMsgItem: request(gradeBadge('imgSection', 68, { x: 514, y: 12 })),
  InviteCircleItem: request(),
  InviteMyCircleItem,
  CircleManagerItem,
  CircleMsgItem,
  InviteUI,
  InviteMsgUI,
  InviteSmallCircleUI,
  CircleManagerWin,
})
