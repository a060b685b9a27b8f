/** The lobby's short popups at what has just happened. */
import { itemCell } from './commui/items'
import type { Box, Page, Place } from './kit/index'
import {
  bare,
  brush,
  button,
  glow,
  holder,
  icon,
  markButton,
  page,
  panel,
  paper,
  part,
  pill,
  rule,
  screen,
  sheetHead,
  steps,
  tag,
  text,
  theme,
  uiPackage,
  veil,
} from './kit/index'
import type { Steps } from './kit/motion'

/** Comes in from `y` below its place, and disappears. */
const entering = (y: number, looks: Record<string, Steps> = {}) => ({
  t0: steps({
    '': [
      [0, { y, alpha: 0 }],
      [0.25, { y: 0, alpha: 1 }],
    ],
    ...looks,
  }),
  t1: steps({
    '': [
      [0, { alpha: 1 }],
      [0.16, { alpha: 0, ease: 'linear' }],
    ],
  }),
})

/** Appears, stays for a moment, and floats away. */
const floating = {
  t0: steps({
    '': [
      [0, { y: 24, alpha: 0 }],
      [0.25, { y: 0, alpha: 1 }],
      [1.3, { y: 0, alpha: 1 }],
      [1.7, { y: -40, alpha: 0 }],
    ],
  }),
}

/**
 * Offsets count from the middle of the parent to the middle of the box. On a card of 1280 by 720,
 * centred(0, -268) is the point 640, 92.
 */
const centred = (x: number, y: number): Place => ({ at: 'center', x, y })

/** The empty space below the panel keeps it off the lobby's bottom bar. */
const ChatHintCom = bare(
  464,
  124,
  { transitions: entering(24) },
  veil(theme.night[2], 1, { x: 30, y: 6, at: 'top-left', w: 428, h: 84 }),
  panel({ x: 24, w: 440, h: 96 }),
  holder('iconContainer', 64, 64, { x: 40, y: 16 }),
  part('msgCom', { x: 120, y: 18, w: 292, h: 60, clip: true }, text('msgTxt', '', { size: 20, w: 292, h: 62 })),
  icon('chat', 24, 'accent', { x: 424, y: 36 }),
)

// Experience

const GAIN = { w: 300, h: 68 }
/**
 * The number gives up 20 units for each character of the caption: two leave it 146, three leave
 * 126. As its right edge stays at 274, it begins at 128 or 148, behind the caption that starts at
 * 76. The pill comes first because the rest lies on it.
 */
const gain = (caption: string, sign: Box) => [
  pill({ ...GAIN, solid: true }),
  sign,
  text('', caption, { style: 'label', color: 'dim', at: 'left', x: 76 }),
  text('labAdd', '', { style: 'number', size: 28, color: 'accent', at: 'right', x: -26, w: 186 - 20 * caption.length, align: 'right' }),
]
/**
 * Each part carries its own floating transition, so the code has to play the t0 of the part that
 * the state shows.
 */
const roleGain = (name: string, caption: string, state: Page[]) =>
  part(name, { ...GAIN, transitions: floating, show: { state } }, ...gain(caption, holder('comHead', 46, 46, { x: 20, y: 11 })))

/**
 * The pages expAndLevel and level show the same part, so when both are gained only lvUpCom
 * appears.
 */
const ExpHintCom = bare(
  GAIN.w,
  GAIN.h,
  { pivot: [0.5, 0.5, 1], controllers: { state: ['exp', 'expAndLevel', 'level'] } },
  roleGain('expCom', '经验', ['exp']),
  roleGain('lvUpCom', '升级', ['expAndLevel', 'level']),
)

const PassCheckExpCom = bare(GAIN.w, GAIN.h, { pivot: [0.5, 0.5, 1], transitions: floating }, ...gain('通行证', icon('pass', 40, undefined, { x: 24, y: 14 })))

// What the player owns now

const days = (place: Place) => part('txtDay', { ...place, as: 'label', w: 88, h: 28 }, tag('title', '', 'time', { w: 88 }))

/** A card over the whole screen. It hides the lobby completely, because players share a picture of it. */
function card(controllers: Record<string, string[]>, ...boxes: Box[]): Box {
  // The name is also the key under which the transition below finds this text, so the two must
  // change together.
  const closing = text('closing', '点击空白处继续', { style: 'hint', at: 'bottom', y: -28, w: 300, align: 'center' })
  // Not before taps count: the first ones are probably meant for the screen before.
  const appearing: Steps = [
    [0, { visible: false }],
    [1.5, { visible: true }],
  ]
  // Starting from 0 there is no movement, just the fade of a quarter second. The hint to close
  // joins t0 and turns visible at 1.5 seconds; t1 fades the whole part and needs no entry for it.
  const transitions = entering(0, { closing: appearing })
  // Controllers and transitions belong to skinCom and not to the screen around it. page() comes
  // first to cover the lobby, and closing comes last, above the boxes of the card.
  return screen({}, part('skinCom', { at: 'fill', w: 1280, h: 720, controllers, transitions }, page(), ...boxes, closing))
}

/**
 * The buttons on the right keep to a width of 336 around 230: the share button runs from 62 to
 * 190, the other from 206 to 398. The place of the second is shared by btnBattle, a plain text and
 * hasBattleCom, one for each page of stateC. hasBattleCom has a t0 of its own, which shrinks it
 * from 1.5 times its size about its middle.
 */
const SkinHintCom = card(
  { showSkinC: ['role', 'skin'], stateC: ['noRole', 'canUse', 'inUse'] },
  brush('获得新角色', 76, { ...centred(0, -268), show: { showSkinC: 'role' } }),
  brush('获得新皮肤', 76, { ...centred(0, -268), show: { showSkinC: 'skin' } }),
  glow(620, { ...centred(-230, 30), alpha: 0.3 }),
  part('skinDBCom', { ...centred(-230, 30), w: 400, h: 420, opaque: false }, holder('dbCom', 1, 1, { x: 190, y: 410, scale: 1.36 })),
  panel({ ...centred(230, 30), w: 400, h: 268 }),
  part(
    'nameCom',
    { ...centred(230, -18), as: 'label', w: 336, h: 116, controllers: { type: ['human', 'ghost'] } },
    holder('bgBox', 96, 36),
    holder('nameBox', 130, 36, { x: 108 }),
    text('title', '', { style: 'title', size: 44, y: 52, w: 336, color: theme.lamp[0], looks: { type: { ghost: { color: theme.camp.ghost } } } }),
  ),
  days(centred(354, -58)),
  rule(336, centred(230, 52)),
  button('shareBtn', '分享', { ...centred(126, 104), w: 128 }),
  button('btnBattle', '出战', { ...centred(302, 104), style: 'primary', w: 192, show: { stateC: 'canUse' } }),
  text('', '拥有角色后可用', { ...centred(302, 104), color: 'dim', w: 192, align: 'center', show: { stateC: 'noRole' } }),
  part(
    'hasBattleCom',
    {
      ...centred(302, 104),
      w: 192,
      h: 64,
      pivot: [0.5, 0.5],
      show: { stateC: 'inUse' },
      transitions: {
        t0: steps({
          '': [
            [0, { scale: 1.5, alpha: 0 }],
            [0.3, { scale: 1, alpha: 1, ease: 'backOut' }],
          ],
        }),
      },
    },
    icon('confirm', 32, 'good', { at: 'left', x: 34 }),
    text('', '已出战', { style: 'heading', color: 'good', at: 'left', x: 76 }),
  ),
)

/**
 * The levels of the title are pages of lvCtrl inside nameCom, so the card itself needs no
 * controllers. Page 0 keeps the colour of the style, 1 and 2 replace it.
 */
const CustomizeHintCom = card(
  {},
  brush('获得新定制', 76, centred(0, -268)),
  holder('skinDBCom', 320, 320, centred(0, -40)),
  days(centred(150, -170)),
  part(
    'nameCom',
    { ...centred(0, 200), w: 720, h: 140, opaque: false, controllers: { lvCtrl: 3 } },
    text('nameLab', '', { style: 'title', w: 720, align: 'center', looks: { lvCtrl: { 1: { color: theme.quality[4] }, 2: { color: theme.lamp[1] } } } }),
    button('btnUse', '立即使用', { at: 'bottom', style: 'primary', w: 220 }),
  ),
)

/**
 * The number serves twice, in the part's name and as the page of the controller type that shows
 * it. Both cards have their own iconCom and closeBtn, so the code must reach them through type0 or
 * type1.
 */
const doubleCard = (type: number, words: string) =>
  part(
    `type${type}`,
    { at: 'center', w: 600, h: 300, show: { type } },
    paper(
      { w: 600, h: 300 },
      ...sheetHead('exp', '双倍经验', 600),
      holder('iconCom', 96, 96, { x: 60, y: 140 }),
      text('', words, { x: 188, y: 154, w: 370, h: 68 }),
    ),
    markButton('closeBtn', 'close', { x: 510, y: 18 }),
  )

const DoubleExpHintCom = screen(
  { controllers: { type: 2 } },
  veil(...theme.veil),
  doubleCard(0, '双倍经验卡(3胜)已生效。\n接下来的几场胜利，经验翻倍。'),
  doubleCard(1, '双倍经验卡(30分钟)已生效。\n到期之前的每场对战，经验翻倍。'),
)

// Gifts

const SendGiftHintCom = screen(
  { transitions: { t0: entering(0).t0 } },
  veil(...theme.veilReward),
  brush('礼物已送出', 76, centred(0, -268)),
  holder('comGiftImg', 320, 320, centred(0, -30)),
  text('txtGiftCount', '', { ...centred(250, 60), style: 'number', size: 48, color: 'accent', w: 240, outline: true }),
  pill({ ...centred(0, 190), w: 336, h: 68, solid: true }),
  text('', '壕气值', { ...centred(-114, 190), style: 'label', color: 'dim' }),
  text('txtHeroism', '', { ...centred(-6, 190), style: 'number', size: 30, w: 132, align: 'center' }),
  text('txtHeroismAdd', '', { ...centred(100, 190), style: 'number', color: 'good', w: 96, align: 'right' }),
)

/**
 * The giver's name is aligned right and ends at 168, the receiver's starts at 232, so both stay
 * close to the words between them however short they are.
 */
const name = (member: string, x: number, align: 'left' | 'right') =>
  text(member, '', { style: 'label', size: 22, color: 'accent', at: 'left', x, w: 144, align })

/** As large as the lobby, into which it can be put; only its strip takes touches. */
const GiftAnnounceHintCom = screen(
  { opaque: false },
  part(
    'com',
    { at: 'top', y: 112, w: 660, h: 72, transitions: entering(-24) },
    pill({ w: 660, h: 72, solid: true }),
    name('txtFrom', 24, 'right'),
    text('', '送给', { color: 'dim', at: 'left', x: 178 }),
    name('txtTo', 232, 'left'),
    holder('comGiftImg', 52, 52, { at: 'left', x: 382 }),
    text('txtGiftCount', '', { style: 'number', at: 'left', x: 438, w: 72 }),
    button('btnQuang', '抢红包', { style: 'primary', at: 'right', x: -22, w: 120, h: 52 }),
  ),
)

const LevelRewardHintItemBox = itemCell(text('txtNum', '', { style: 'label', at: 'bottom-right', x: -16, y: -12, w: 90, align: 'right', outline: true }))

const hints = { ChatHintCom, ExpHintCom, PassCheckExpCom, SkinHintCom, CustomizeHintCom, DoubleExpHintCom, SendGiftHintCom, GiftAnnounceHintCom }

// The keys become the names of the components, so renaming a constant in hints renames what the
// code has to ask for.
uiPackage('CommHint', { ...hints, LevelRewardHintItemBox }, { bundle: 'hint', folder: 'CommHint' })
