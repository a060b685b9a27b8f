/*
 * Builds the chat panel that slides in from the left. The controller `tab` drives nearly
 * everything: each page has its own message list, its own note for when there is nothing to show,
 * and its own controls at the bottom. The private and circle pages also widen the panel for a list
 * at the side. The items of the lists come from the cards and rows modules and are found by name,
 * which is why those are spread into the package.
 */
import { cards } from './Chating/cards'
import { ABOVE, BADGE, LINE_WIDTH, rows, SIDE_ROW } from './Chating/rows'
import { sideTabFace } from './kit/controls'
import type { Box } from './kit/index'
import {
  area,
  bare,
  button,
  check,
  column,
  drawing,
  face,
  fade,
  group,
  holder,
  iconButton,
  input,
  list,
  markButton,
  pill,
  rich,
  row,
  rule,
  screen,
  seal,
  slide,
  slip,
  text,
  theme,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { emptyNote } from './kit/social'
import { box } from './kit/svg'

/** Pages of "tab". */
const [WORLD, PRIVATE, GIFT, ROOM, WIN, CIRCLE] = [0, 1, 2, 3, 4, 5]
/**
 * The pages with a heading over the messages and a list at the side.
 */
const WITH_SIDE = { tab: [PRIVATE, CIRCLE] }
/**
 * Ends at x 864, 16 short of SIDE, and at y 616, 12 above the input row.
 */
const WELL = { x: 228, y: 28, w: 636, h: 588 }
const SIDE = { x: 880, w: SIDE_ROW.w }
const FIELD = { w: 408, h: 64 }

/** By page of "tab". */
const tabItems = ['map', 'chat', 'luck', 'friends', 'achieve', 'tea'].map((sign) => bare(180, 72, { as: 'radio', on: 'night' }, ...sideTabFace(sign)))
/**
 * The page number picks the face as well as the link, so the signs in tabItems must keep the order
 * of the page constants.
 */
const tab = (name: string, title: string, page: number, show?: Record<string, number>) => use(name, tabItems[page], { title, link: ['tab', page], show })

/**
 * The rich text lies over the input with touch off, so a tap still reaches the field beneath.
 */
const InputTxt = bare(
  FIELD.w,
  FIELD.h,
  {},
  input('inputTxt', '说点什么吧', { w: FIELD.w, size: 22 }),
  rich('title', '', { at: 'left', x: 20, w: FIELD.w - 40, touch: false }),
)

/**
 * The field runs from 76 to 484 and the send button begins at 496, which leaves 12 between them.
 */
const InputCom = bare(
  WELL.w,
  64,
  { opaque: false },
  iconButton('speedToTextBtn', 'voice', ''),
  use('inputTxt', InputTxt, { x: 76 }),
  button('sendBtn', '发送', { style: 'primary', at: 'top-right', w: 140 }),
)

const ChatTitleCom = bare(400, 64, { opaque: false }, text('nameTxt', '', { style: 'heading', at: 'left', w: 400 }))

/** Opens under the settings button; a tap anywhere on the lines puts it away. */
function menu(lines: number, controllers: Record<string, number>, ...entries: Box[]): Box {
  // The component is as large as the well although the slip is small, so that taps beside the slip
  // land on it too. Four lines make a slip 316 high.
  return bare(WELL.w, WELL.h, { controllers }, slip({ at: 'top-right', x: -12, y: 84, w: 240, h: 28 + 72 * lines }, ...entries))
}
const entry = (name: string, title: string, line: number, show?: Record<string, number>, style?: 'danger') =>
  button(name, title, { style, x: 20, y: 18 + 72 * line, w: 200, size: 24, show })

/**
 * Six entries fit in four lines, because following and blocking each swap with their opposite in
 * place.
 */
const ChatsetCom = menu(
  4,
  { follow: 2, black: 2 },
  entry('followBtn', '关注', 0, { follow: 0 }),
  entry('unfollowBtn', '取消关注', 0, { follow: 1 }),
  entry('btnInviteCircle', '邀请进小圈', 1),
  entry('pushBlackBtn', '屏蔽', 2, { black: 0 }),
  entry('removeBlackBtn', '取消屏蔽', 2, { black: 1 }),
  entry('emptyBtn', '删除对话', 3, undefined, 'danger'),
)

/**
 * The second line always holds something: the manage button, or on page 0 of `hideBtnC` a hint
 * that only the leader may manage. `leaderC` swaps leaving for dissolving.
 */
const CircleSetCom = menu(
  3,
  { hideBtnC: 2, leaderC: 2 },
  check('btnNoPrompt', '消息免打扰', { x: 36, y: 18 }),
  entry('btnManeger', '小圈管理', 1, { hideBtnC: 1 }),
  text('', '圈主才能管理成员', { style: 'hint', x: 20, y: 108, w: 200, align: 'center', show: { hideBtnC: 0 } }),
  entry('btnExit', '退出小圈', 2, { leaderC: 0 }, 'danger'),
  entry('btnDismiss', '解散小圈', 2, { leaderC: 1 }, 'danger'),
)

/**
 * The holder for the red dot sits at the right end and rises 8 above the button.
 */
const BtnInviteCircle = button('', '小圈邀请', { w: SIDE.w, icon: 'invite', parts: [holder('redDotBox', 30, 30, { x: SIDE.w - 30, y: -8 })] })

const { brass } = theme
/**
 * The slice of 24 is wider than the corner radius of 20, so the corners keep their shape when the
 * sheet is stretched to its full width.
 */
const sheet = drawing(64, 704, box(0, 0, 64, 704, 20, '#1C2550 > #111833', { line: `${brass[1]} > ${brass[3]}`, width: 2.5 }), { slice: [24, 24, 24, 24] })
/** The panel is wider on pages that have a list at the side. */
const wider = (look: Record<string, number>) => ({ tab: { [PRIVATE]: look, [CIRCLE]: look } })
/**
 * Room for the side list and a gap of 16, so the sheet ends 16 to the right of that list.
 */
const MORE = SIDE.w + 16

/** Where a list begins below the button that leads back to the player's room. */
const BELOW_BUTTON = 148
/**
 * Moves the top while the bottom stays at 608, 8 above the well's lower edge: from(40) is 568
 * high, from(148) is 460.
 */
const from = (y: number) => ({ y, h: WELL.y + WELL.h - 8 - y })
/**
 * `left` widens the list to the left only; its right edge does not move. While `awayC` is 1 the
 * list starts lower, to make room for the button.
 */
const entries = (name: string, item: string, tab: number, top = 12, left = 0, gap = 14) =>
  list(name, item, {
    x: WELL.x + 16 - left,
    ...from(WELL.y + top),
    w: LINE_WIDTH + left,
    gap,
    select: 'none',
    show: { tab },
    looks: { awayC: { 1: from(BELOW_BUTTON) } },
  })
/**
 * Starts the list higher by ABOVE and further left by BADGE, and takes ABOVE off the gap. Rows
 * that carry this much spare room inside then line up with plain entries and keep the visible
 * distance of 14.
 */
const lines = (name: string, item: string, tab: number, top = 12) => entries(name, item, tab, top - ABOVE, BADGE, 14 - ABOVE)

/**
 * Centres the note by counting 11 for half a character: six characters start 66 left of the well's
 * middle, at 480.
 */
const nothing = (sign: string, words: string, show: Record<string, number | number[]>) =>
  emptyNote(sign, words, { x: WELL.x + WELL.w / 2 - 11 * words.length, y: 240, show: { isNone: 1, ...show } })

/**
 * The two menus come last and hidden, so that they open above everything else. `isNone` brings up
 * the page's empty note and also hides the private settings button, while on the circle page
 * `hasCircleC` decides between two notes and whether a button to create a circle appears. The gift
 * and win pages have no input row; a hint and a refresh button stand there instead.
 */
const ChatingUI = screen(
  {
    cut: { y: 450 },
    opaque: false,
    controllers: { tab: 6, awayC: 2, hint: 2, isNone: 2, hasCircleC: 2, showPrivateTab: 2, showRoomTab: 2 },
    transitions: { show: slide('left'), hide: fade(1, 0) },
  },
  face(sheet, { x: 16, y: 8, w: 864, h: 704, looks: wider({ w: 864 + MORE }) }),
  area('', { x: 16, y: 8, w: 864, h: 704, looks: wider({ w: 864 + MORE }) }),
  markButton('backBtn', 'back', { at: 'left', x: 876, looks: wider({ x: 876 + MORE }) }),
  seal('chat', 48, { x: 44, y: 34 }),
  text('', '聊天', { style: 'title', x: 108, y: 33 }),
  column(
    { at: 'top-left', x: 32, y: 108, gap: 12, live: true },
    tab('tabWorldBtn', '世界', WORLD),
    tab('tabPrivateBtn', '私聊', PRIVATE, { showPrivateTab: 1 }),
    tab('tabGiftBtn', '红包', GIFT),
    tab('tabRoomBtn', '房间', ROOM, { showRoomTab: 1 }),
    tab('tabWinBtn', '连胜', WIN),
    tab('tabCircleBtn', '小圈', CIRCLE),
  ),
  well(WELL),
  lines('msgListWorld', 'WorldItemCom', WORLD),
  lines('msgListPrivate', 'ChatMsgItemCom', PRIVATE, 100),
  entries('msgListGift', 'GiftItemCom', GIFT),
  lines('msgListRoom', 'WorldItemCom', ROOM),
  entries('msgListWin', 'WinItemCom', WIN),
  lines('msgListCircle', 'CircleItemCom', CIRCLE, 100),
  nothing('chat', '还没有人说话', { tab: [WORLD, PRIVATE, ROOM] }),
  nothing('luck', '贵重的礼物会带来红包', { tab: GIFT }),
  nothing('achieve', '关注的人还没有连胜', { tab: WIN }),
  nothing('tea', '圈主点私聊右上角的菜单，就能邀请朋友进小圈', { tab: CIRCLE, hasCircleC: 1 }),
  nothing('tea', '和朋友们建一个小圈吧', { tab: CIRCLE, hasCircleC: 0 }),
  button('btnCreateCircle1', '创建小圈', { x: WELL.x + (WELL.w - 220) / 2, y: 380, w: 220, show: { tab: CIRCLE, hasCircleC: 0 } }),
  rule(LINE_WIDTH, { x: WELL.x + 16, y: WELL.y + 90, show: WITH_SIDE }),
  group(
    '',
    { w: 1280, h: 720, show: { tab: PRIVATE } },
    use('titleCom', ChatTitleCom, { x: WELL.x + 24, y: WELL.y + 14 }),
    iconButton('chatSetBtn', 'more', '', { x: WELL.x + WELL.w - 80, y: WELL.y + 14, show: { isNone: 0 } }),
    list('chatList', 'ChatItemCom', { ...SIDE, y: WELL.y, h: 664, select: 'none' }),
  ),
  group(
    '',
    { w: 1280, h: 720, show: { tab: CIRCLE } },
    list('headList', 'CircleHeadItem', { axis: 'x', x: WELL.x + 8, y: WELL.y + 6, w: 540, h: 80, gap: 0, select: 'none', scroll: { bars: 'none' } }),
    iconButton('btnSetCircle', 'more', '', { x: WELL.x + WELL.w - 80, y: WELL.y + 14, show: { hasCircleC: 1 } }),
    list('groupList', 'CircleGroupItem', { ...SIDE, y: WELL.y, h: 512 }),
    button('btnCreateCircle', '创建小圈', { ...SIDE, y: 552, icon: 'tea' }),
    use('btnCircleInvite', BtnInviteCircle, { x: SIDE.x, y: 628, title: '小圈邀请' }),
  ),
  tile(
    'newMsgCom',
    { x: WELL.x + (WELL.w - 200) / 2, y: 552, w: 200, h: 52, show: { hint: 1 } },
    pill({ w: 200, h: 52, solid: true }),
    row({ at: 'center', gap: 6, live: true }, text('newMsgTxt', '0', { style: 'label', color: 'accent' }), text('', '条新消息', { style: 'label' })),
  ),
  use('inputCom', InputCom, { x: WELL.x, y: 628, show: { tab: [WORLD, PRIVATE, ROOM, CIRCLE] } }),
  text('', '点开送礼人的名片，就能抢红包', { size: 20, color: 'dim', x: WELL.x, y: 644, w: WELL.w, align: 'center', show: { tab: GIFT } }),
  button('btnWinRefresh', '刷新', { x: WELL.x + (WELL.w - 220) / 2, y: 628, w: 220, icon: 'refresh', show: { tab: WIN } }),
  use('chatSetCom', ChatsetCom, { x: WELL.x, y: WELL.y, hidden: true }),
  use('circleSetCom', CircleSetCom, { x: WELL.x, y: WELL.y, hidden: true }),
)

// The tab faces are registered as Tab0 to Tab5, numbered like the pages they open.
uiPackage('Chating', {
  ...cards,
  ...rows,
  ...Object.fromEntries(tabItems.map((item, page) => [`Tab${page}`, item])),
  InputTxt,
  InputCom,
  ChatTitleCom,
  ChatsetCom,
  CircleSetCom,
  BtnInviteCircle,
  ChatingUI,
})
