/*
 * Builds the card that shows a player's profile, with buttons for dealing with that player. The
 * controllers of uiCom decide what is seen: open separates a public profile from a closed one, me
 * hides what makes no sense on one's own card, and the others pick between pairs of buttons or
 * parts. PersonalInfoWindow wraps uiCom with the touch area around it, the close button and the
 * transitions. Parts are found by name, so the names built from templates matter as much as the
 * written ones.
 */
import type { Box, Place } from './kit/index'
import {
  area,
  bare,
  button,
  glow,
  group,
  holder,
  icon,
  list,
  markButton,
  panel,
  part,
  pictureHolder,
  pop,
  sheetHead,
  text,
  theme,
  uiPackage,
  well,
} from './kit/index'
import { levelMarks, sexSigns, titlePlate } from './kit/profile'
import { TITLE_EMBLEM } from './kit/titleArt'

const [W, H] = [1080, 620]
/**
 * A closed profile has its own portrait and name, imgHead2 and labName2, in the middle of the
 * card. Filling imgHead and labName does not fill those.
 */
const OPEN = { open: 1 }
/**
 * For buttons that need a public profile of somebody else. btnReport asks only for me to be 0, so
 * a closed profile can still be reported.
 */
const OTHER = { open: 1, me: 0 }

/**
 * `name` goes into the names of the parts, as in comRoleHuman, imgHumanSection and txtFinishHuman,
 * so changing it changes what code has to look up. `light` colours both the glow and the heading.
 * The section badge of 180 units is scaled by 0.72 and covers about 130.
 */
const camp = (name: 'Human' | 'Ghost', words: string, x: number, light: string): Box =>
  group(
    '',
    { x, y: 112, show: OPEN },
    well({ w: 320, h: 268 }),
    glow(240, { x: 100, y: 10, alpha: 0.25 }, light),
    text('', words, { style: 'heading', color: light, x: 20, y: 12 }),
    holder(`comRole${name}`, 170, 196, { x: 140, y: 18 }),
    holder(`img${name}Section`, 180, 180, { x: 14, y: 62, scale: 0.72 }),
    text(`lab${name}Section`, '', { style: 'label', size: 22, x: 6, y: 214, w: 146, align: 'center' }),
    part(
      `comState${name}`,
      { x: 160, y: 214, w: 150, h: 32 },
      text('', '装备', { style: 'hint', x: 24, y: 3 }),
      text(`txtFinish${name}`, '', { style: 'number', size: 22, color: 'accent', x: 68, y: 1, w: 80 }),
    ),
  )

/**
 * One achievement on the card. At empty 1 the box and the name give way to a faint sign, so an
 * unused place keeps its size in the row.
 */
const AchCom = bare(
  158,
  116,
  { controllers: { empty: 2 } },
  well({ w: 158, h: 116 }),
  holder('achBox', 72, 72, { x: 43, y: 8, show: { empty: 0 } }),
  text('txtName', '', { style: 'label', size: 18, y: 84, w: 158, align: 'center', show: { empty: 0 } }),
  icon('achieve', 44, 'off', { at: 'center', alpha: 0.35, show: { empty: 1 } }),
)

/**
 * Places are 140 units apart and a button is 128 wide, which leaves gaps of 12. Place 3 starts at
 * 420 and ends at 548, exactly the width of btnCom, so a fifth place would need a wider part.
 */
const tool = (name: string, words: string, place: number, show?: Place['show']) => button(name, words, { style: 'danger', x: place * 140, w: 128, h: 52, show })

/**
 * Needs a public profile and privilege at 1 together. Opposite actions share a place and are
 * swapped by btnC for the ban on talking and by btnSealC for the account, so the two can be set
 * independently.
 */
const btnCom = part(
  'btnCom',
  { x: 420, y: 30, w: 548, h: 52, opaque: false, controllers: { btnC: 2, btnSealC: 2 }, show: { ...OPEN, privilege: 1 } },
  tool('btnBan', '禁言', 0, { btnC: 0 }),
  tool('btnUnBan', '解除禁言', 0, { btnC: 1 }),
  tool('btnWarn', '警告', 1),
  tool('btnKick', '踢下线', 2),
  tool('btnSeal', '封号', 3, { btnSealC: 0 }),
  tool('btnUnSeal', '解除封号', 3, { btnSealC: 1 }),
)

/** A dark ground, because the colours of names can't be read on paper. */
const uiCom = part(
  'uiCom',
  { w: W, h: H, controllers: { open: 2, me: 2, cancel: 2, invite: 2, sendGift: 2, sex: 3, title: 2, privilege: 2 } },
  panel({ w: W, h: H }),
  panel({ w: W, h: H }),
  ...sheetHead('profile', '玩家名片', W),
  btnCom,

  glow(280, { x: 66, y: 54, alpha: 0.25, show: OPEN }),
  holder('imgHead', 128, 128, { x: 142, y: 128, show: OPEN }),
  ...sexSigns('sex', { x: 252, y: 236, show: OPEN }),
  text('labName', '', { style: 'heading', size: 30, x: 56, y: 274, w: 300, align: 'center', show: OPEN }),
  group(
    '',
    { x: 56, y: 356, show: { ...OPEN, title: 1 } },
    ...titlePlate('titleName', 'titleNameBg', { x: 84, y: 8 }),
    pictureHolder('titleIcon', TITLE_EMBLEM, 64, { x: 16 }),
    levelMarks('titleLevel', { x: 124, y: 58, w: 200, scale: 0.6 }),
  ),
  text('', '未佩戴称号', { color: 'off', x: 56, y: 370, w: 300, align: 'center', show: { ...OPEN, title: 0 } }),
  text('txtAddr', '', { style: 'hint', x: 56, y: 318, w: 300, align: 'center', show: OPEN }),
  well(
    { x: 86, y: 452, w: 240, h: 56, show: OPEN },
    text('', '粉丝', { color: 'dim', x: 24, y: 11 }),
    text('labFans', '', { style: 'number', x: 90, y: 12, w: 126, align: 'right' }),
  ),
  camp('Human', '五行者', 388, theme.camp.human),
  camp('Ghost', '审判者', 724, theme.camp.ghost),
  list('lstAch', '', { x: 388, y: 392, w: 656, h: 116, axis: 'x', select: 'none', show: OPEN }),

  holder('imgHead2', 128, 128, { x: (W - 128) / 2, y: 180, show: { open: 0 } }),
  text('labName2', '', { style: 'heading', size: 30, x: 340, y: 328, w: 400, align: 'center', show: { open: 0 } }),
  text('', '对方没有公开个人资料', { color: 'dim', x: 340, y: 384, w: 400, align: 'center', show: { open: 0 } }),

  button('btnReport', '举报', { style: 'link', icon: 'report', x: 36, y: 532, w: 110, h: 64, show: { me: 0 } }),
  button('btnGift', '抢红包', { icon: 'luck', x: 164, y: 532, w: 190 }),
  button('btnSendGift', '送礼', { x: 556, y: 532, w: 152, show: { ...OTHER, sendGift: 1 } }),
  button('btnInvite', '邀请', { x: 388, y: 532, w: 152, show: { ...OTHER, invite: 1 } }),
  button('btnChat', '私聊', { x: 724, y: 532, w: 152, show: OTHER }),
  button('btnFollow', '关注', { style: 'primary', x: 892, y: 532, w: 152, show: { ...OTHER, cancel: 0 } }),
  button('btnCancel', '取消关注', { x: 892, y: 532, w: 152, show: { ...OTHER, cancel: 1 } }),
)

/**
 * clickBlockArea reaches 800 units past the left and right edges and 400 past the top and bottom,
 * 2680 by 1420 in all. It comes first so that uiCom and btnClose lie over it and get their touches
 * before it does. The pivot in the middle keeps scaling centred.
 */
const PersonalInfoWindow = bare(
  W,
  H,
  {
    pivot: [0.5, 0.5],
    opaque: false,
    transitions: { show: pop('in'), hide: pop('out') },
  },
  area('clickBlockArea', { x: -800, y: -400, w: W + 1600, h: H + 800 }),
  uiCom,
  markButton('btnClose', 'close', { x: W - 90, y: 18 }),
)

uiPackage('PersonalInfo', { PersonalInfoWindow, AchCom })
