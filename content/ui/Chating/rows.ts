/** The rows of the chat's lists. */
import type { Box, Place } from '../kit/index'
import { bare, button, dotPlace, holder, icon, listRow, part, pictureHolder, rich, row, stone, text, theme, tile, use } from '../kit/index'
import { face } from '../kit/pictures'
import { gender, gradeBadge, nameLine, smallButton, statusLooks } from '../kit/social'
import { rowFace, rowFaceWithGift } from '../kit/surfaces'
import { cards } from './cards'

export const LINE_WIDTH = 604
/** Room at the left of a row: the badge on an avatar reaches beyond its edge, and a list cuts off what lies outside its rows. */
export const BADGE = 10
/** The same above it. Lists of lines begin that much higher, and the gaps between lines are smaller by it. */
export const ABOVE = 12
export const SIDE_ROW = { w: 252, h: 76 }
/** Where the words begin, beside the avatar. */
const INDENT = 88
const START = INDENT + BADGE
const BODY = 36 + ABOVE
/**
 * 614. The room for the badge is added at the left only, so on the right the avatar ends flush
 * with the edge.
 */
const SPOKEN_WIDTH = LINE_WIDTH + BADGE

const [LEFT, RIGHT] = [0, 1]
/**
 * The numbers are pages of the controller type. Page 1 is skipped here, and no box of a line is
 * shown on it.
 */
const [TEXT, , CONVENE, HIDDEN, NOTICE, SHARE] = [0, 1, 2, 3, 4, 5]
/**
 * The pages that have a speaker. A notice is not among them, so avatar, gender, name and grades
 * vanish there.
 */
const SPOKEN = { type: [TEXT, CONVENE, HIDDEN, SHARE] }

/** A speech bubble. Its frame keeps its distance to the words, and the bubble takes the frame's size. */
const bubble = (name: string, state: number, place: Place) =>
  part(
    name,
    { ...place, y: BODY, w: 36, h: 50, grow: 'both', opaque: false, show: { state, type: TEXT } },
    holder('chatIcomCom', 36, 50, { follow: { msgTxt: 'size' } }),
    text('msgTxt', '', { x: 18, y: 11, widest: 442 }),
  )

/**
 * Keeps the same 16 units to the avatar as on the left side. A box 500 wide goes to 614 - 88 - 500
 * = 26 and ends at 526; the avatar begins at 542.
 */
const mirrored = (w: number) => ({ state: { [RIGHT]: { x: SPOKEN_WIDTH - INDENT - w } } })
/** The grades begin behind the longest name. */
const NAME = 140
/**
 * 376. Each half is 188 wide and takes a grade of 260 x 0.58, about 151. On the right side the
 * strip starts at 10 and ends at 386, exactly where the name begins.
 */
const GRADES = SPOKEN_WIDTH - START - NAME
/** Each has room for four digits of stars. */
const gradeInfo = (name: string, x: number) => holder(name, 260, 48, { x, y: 4, scale: 0.58 })

/**
 * Holds all kinds of line at once, and the two controllers choose what is seen: state the side,
 * type the kind. A box that names both needs both to match. The left bubble is placed by its left
 * edge and the right one by its top right corner, so that longer words grow away from the avatar.
 * The complain button starts at 134, the right edge of an empty bubble, and follows txtLeft from
 * there.
 */
function line(): Box {
  return bare(
    SPOKEN_WIDTH,
    88,
    { grow: 'h', opaque: false, controllers: { state: 2, type: 6 } },
    part('iconCom', { x: BADGE, y: 2 + ABOVE, w: 72, h: 72, show: SPOKEN, looks: { state: { [RIGHT]: { x: SPOKEN_WIDTH - 72 } } } }),
    gender('gender', { x: 62, y: 64, show: SPOKEN, looks: { state: { [RIGHT]: { x: SPOKEN_WIDTH - 24 } } } }),
    text('name1Txt', '', { style: 'label', x: START, y: ABOVE, w: NAME, show: { ...SPOKEN, state: LEFT } }),
    text('name2Txt', '', { style: 'label', x: SPOKEN_WIDTH - INDENT - NAME, y: ABOVE, w: NAME, align: 'right', show: { ...SPOKEN, state: RIGHT } }),
    part(
      'worldGrade',
      {
        x: START + NAME,
        y: ABOVE - 3,
        w: GRADES,
        h: 36,
        alpha: 0.75,
        opaque: false,
        show: SPOKEN,
        looks: { state: { [RIGHT]: { x: SPOKEN_WIDTH - INDENT - NAME - GRADES } } },
      },
      gradeInfo('fiveInfoCom', 0),
      gradeInfo('judgeInfoCom', GRADES / 2),
    ),
    bubble('txtLeft', LEFT, { x: START }),
    bubble('txtRight', RIGHT, { at: 'top-right', x: -INDENT }),
    use('convLeft', cards.MsgConveneLeft, { x: START, y: BODY, show: { state: LEFT, type: CONVENE } }),
    use('convRight', cards.MsgConveneRight, { x: SPOKEN_WIDTH - INDENT - cards.MsgConveneRight.w, y: BODY, show: { state: RIGHT, type: CONVENE } }),
    holder('shareBox', 500, 108, { x: START, y: BODY, show: { type: SHARE }, looks: mirrored(500) }),
    text('', '该消息已被屏蔽', { color: 'off', x: START, y: BODY + 6, w: 160, show: { type: HIDDEN }, looks: mirrored(160) }),
    tile(
      'complain',
      { x: START + 36, y: BODY, w: 56, h: 50, follow: { txtLeft: 'left-right' }, show: { state: LEFT, type: TEXT } },
      icon('report', 28, 'off', { at: 'center' }),
    ),
    part(
      'comNotice',
      { x: BADGE, y: ABOVE, w: LINE_WIDTH, h: 44, grow: 'h', show: { type: NOTICE } },
      face(rowFace(44), { w: LINE_WIDTH, h: 44, follow: { txtNoticeContent: 'height' } }),
      icon('call', 24, 'accent', { x: 14, y: 10 }),
      rich('txtNoticeContent', '', { size: 20, color: 'dim', x: 48, y: 9, w: LINE_WIDTH - 64, grow: true, touch: false }),
    ),
  )
}

/**
 * The side is the beginning of the member names, as in sendIcon and receiveIcon. The avatar is
 * centred in a column of 124: 32 + 60 + 32.
 */
const party = (side: string, x: number) => [
  part(`${side}Icon`, { x: x + 32, y: 12, w: 60, h: 60 }),
  gender(`${side}Gender`, { x: x + 78, y: 52 }),
  text(`${side}NameTxt`, '', { style: 'hint', color: 'main', x, y: 78, w: 124, align: 'center' }),
]

/**
 * The state changes only the background. The columns are tight: the sender takes 4 to 128, the
 * receiver 160 to 284, the number ends at 456 and the button begins at 462.
 */
const GiftItemCom = bare(
  LINE_WIDTH,
  112,
  { controllers: { state: 2 } },
  face(rowFace(112), { at: 'fill', show: { state: 0 } }),
  face(rowFaceWithGift(112), { at: 'fill', show: { state: 1 } }),
  ...party('send', 4),
  text('', '送给', { style: 'hint', x: 126, y: 30 }),
  ...party('receive', 160),
  pictureHolder('iconCom', 168, 88, { x: 286, y: 12 }),
  text('numTxt', '', { style: 'number', color: 'accent', at: 'left', x: 372, w: 84 }),
  button('grabBtn', '抢红包', {
    style: 'primary',
    at: 'right',
    x: -14,
    w: 128,
    h: 76,
    parts: [
      text('title', '', { style: 'heading', size: 24, color: theme.inkOnLamp, y: 8, w: 128, align: 'center' }),
      text('timeTxt', '', { style: 'hint', color: theme.inkOnLamp, y: 42, w: 128, align: 'center' }),
    ],
  }),
)

const WinItemCom = listRow(
  LINE_WIDTH,
  148,
  { controllers: { sex: 3 } },
  part('comHead', { x: 16, y: 14, w: 72, h: 72 }),
  nameLine('txtUserName', { x: 104, y: 16 }),
  gradeBadge('comGrade', 40, { x: 100, y: 50 }),
  row({ live: true, gap: 2, x: 144, y: 54 }, ...['txtBigName', 'txtSmallName'].map((name) => text(name, '', { size: 20, color: 'dim' }))),
  text('txtWinCnt', '', { style: 'title', size: 48, color: 'accent', at: 'top-right', x: -84, y: 8, w: 120, align: 'right' }),
  text('', '连胜', { style: 'heading', color: 'accent', at: 'top-right', x: -24, y: 34 }),
  smallButton('btnZan', '祝贺', { at: 'bottom-right', x: -208, y: -12 }),
  smallButton('btnLook', '观战', { at: 'bottom-right', x: -112, y: -12 }),
  smallButton('btnGift', '送礼', { at: 'bottom-right', x: -16, y: -12 }),
)

const { w, h } = SIDE_ROW
/** Below the name, which may be long. */
const dot = () => dotPlace(w - 44, 38)

/**
 * The position of a word in the list is its page of status, so the order must match the numbers
 * that are set. Page 0 is dim, and the others take their colour from statusLooks: page 3 shows 比赛中
 * in the colour of statusLooks[3].
 */
const ChatItemCom = bare(
  w,
  h,
  { controllers: { state: 2, status: 5 } },
  face(rowFace(h), { at: 'fill', show: { state: 0 } }),
  face(rowFaceWithGift(h), { at: 'fill', show: { state: 1 } }),
  part('iconCom', { x: 10, y: 10, w: 56, h: 56 }),
  text('nameTxt', '', { style: 'label', x: 78, y: 9, w: 128 }),
  gender('gender', { x: 78, y: 41 }),
  ...['离线', '空闲中', '观战中', '比赛中', '组队中'].map((words, status) =>
    text('', words, { style: 'hint', color: status ? statusLooks[status].color : 'dim', x: 108, y: 40, show: { status } }),
  ),
  dot(),
)

/**
 * The pages of button come with the radio kind and need no entry in the controllers. Page 0 of
 * showTip is the one that shows the soundOff sign.
 */
const CircleGroupItem = bare(
  w,
  h,
  { as: 'radio', controllers: { showTip: 2 } },
  face(rowFace(h), { at: 'fill', show: { button: ['up', 'down'] } }),
  face(rowFaceWithGift(h), { at: 'fill', show: { button: 'selected' } }),
  holder('headPos', 56, 56, { x: 10, y: 10, touch: false }),
  text('txtCircleName', '', { style: 'label', x: 78, y: 9, w: 128 }),
  text('txtMembers', '', { style: 'hint', x: 78, y: 40, w: 100 }),
  icon('soundOff', 24, 'off', { x: w - 40, y: 10, show: { showTip: 0 } }),
  dot(),
)

/**
 * Page n of stateC gives the stone the look at n in statusLooks, the same table that colours the
 * words in ChatItemCom. The stone starts at 72, 42 and so overlaps the head's lower right corner
 * at 80, 54.
 */
const CircleHeadItem = bare(
  112,
  80,
  { controllers: { stateC: 5, ownerC: 2 } },
  holder('headPos', 48, 48, { x: 32, y: 6 }),
  stone(14, theme.state.out, { x: 72, y: 42, looks: { stateC: statusLooks } }),
  // Beside the head: frames have ornaments in their corners.
  icon('owner', 22, 'accent', { x: 6, y: 24, show: { ownerC: 1 } }),
  text('txtName', '', { style: 'hint', y: 54, w: 112, align: 'center' }),
)

/**
 * The first three share one layout but call line() separately, so a change there reaches all three
 * while each keeps boxes of its own.
 */
export const rows = {
  WorldItemCom: line(),
  ChatMsgItemCom: line(),
  CircleItemCom: line(),
  GiftItemCom,
  WinItemCom,
  ChatItemCom,
  CircleGroupItem,
  CircleHeadItem,
}
