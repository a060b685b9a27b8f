/*
 * Describes a nested-doll draw in four views: the main page, a table of chances, the opening of a
 * doll, and a shop for keys. The looks in FACES are drawn by doll and stacked by dolls, once in
 * the banner and once in Doll, which OpenUI uses twice. A controller named face picks the look in
 * both places, so its page count comes from FACES. The lists find their rows by the keys given to
 * uiPackage at the end.
 */
import { activityPage, BESIDE, digits, digitsFont, flashing, PAGE, sentence, underTitle } from './kit/activity'
import {
  banner,
  bare,
  button,
  dialog,
  drawing,
  face,
  glow,
  holder,
  list,
  panel,
  part,
  rewardCell,
  rich,
  row,
  screen,
  slider,
  slip,
  steps,
  text,
  theme,
  uiPackage,
  use,
  well,
} from './kit/index'
import { namedReward, namedRewards } from './kit/offers'
import { stamp } from './kit/results'
import { disc, path } from './kit/svg'
import { accents } from './kit/theme'

/**
 * One constant serves digits and uiPackage, which have to name the same package.
 */
const PKG = 'Activity23'
const INK = '#2B1712'

/** By face: the colour of the dress, the eyes and the mouth. */
const FACES = [
  [theme.seal[0], 'M76 84v8M124 84v8', 'M90 108q10 10 20 0'],
  [accents.lake, 'M68 90q8-10 16 0M116 90q8-10 16 0', 'M88 106q12 16 24 0z'],
  [accents.jade, 'M76 84v8M116 88h16', 'M92 110q10 6 18-4'],
  [accents.gold, 'M68 86q8 8 16 0M116 86q8 8 16 0', 'M96 110h8'],
]
/**
 * One path string may hold several strokes. Eyes and mouth can be joined into a single string
 * because each begins with an absolute M.
 */
const stroke = (d: string) => `<path d="${d}" fill="none" stroke="${INK}" stroke-width="6" stroke-linecap="round"/>`

/**
 * In SVG later shapes cover earlier ones, so the order matters: the body, the head and belly
 * discs, the cheeks, and the eyes and mouth last. The dress colour comes back in the small disc on
 * the belly. The index goes into the drawing's name, so the four looks do not share one.
 */
const doll = ([dress, eyes, mouth]: string[], i: number) =>
  drawing(
    200,
    270,
    [
      path(
        'M100 8C144 8 170 44 168 92C166 118 160 128 172 150C196 196 186 262 150 264H50C14 262 4 196 28 150C40 128 34 118 32 92C30 44 56 8 100 8Z',
        `${dress} > ${theme.night[3]}`,
      ),
      disc(100, 88, 52, `${theme.paper[0]} > ${theme.paper[2]}`),
      disc(100, 200, 42, `${theme.brass[0]} > ${theme.brass[2]}`),
      disc(100, 200, 20, dress),
      ...[66, 134].map((x) => disc(x, 106, 8, theme.seal[0], { alpha: 0.4 })),
      stroke(eyes + mouth),
    ].join(''),
    { name: `doll.${i}` },
  )

/**
 * The looks lie on one spot and the index is the page of face, so one of them is seen at a time.
 * Whoever takes these parts has to declare a face controller, as MainUI and Doll do.
 */
const dolls = (x = 0, y = 0) => FACES.map((look, i) => face(doll(look, i), { x, y, show: { face: i } }))
/**
 * With the pivot in the middle, the turns and scales of the opening go around the centre of the
 * doll and not around its corner.
 */
const Doll = bare(200, 270, { pivot: [0.5, 0.5], controllers: { face: FACES.length } }, ...dolls())

/**
 * The controller state picks the note above the open button: 0 asks for a key, 1 says that today's
 * first is free, 2 that all are opened. The controller page swaps the prize pool for the rewards
 * already won: btnBonusGet links to page 1, and 返回奖池, shown only there, links back to 0. The box
 * with txtLian appears on pages 1 and 2 of lian. Its outer part carries that condition and comLian
 * inside carries the transition, so the two stay apart.
 */
const MainUI = activityPage(
  { controllers: { face: FACES.length, state: 3, lian: 3, page: 2 } },
  banner(
    { accent: 'plum', title: '妙趣套娃', sentence: '开一只，里面也许还有一只', seed: 23, tall: true },
    underTitle(['txtMonth'], '月', ['txtDate'], '日', ['txtTime', '00:00'], '截止'),
    ...dolls(100, 200),
    flashing('comBomb', 360, { x: 20, y: 150 }),
    part(
      '',
      { x: 50, y: 500, show: { lian: [1, 2] } },
      part(
        'comLian',
        { w: 300, h: 72, pivot: [0.5, 0.5], transitions: { t0: steps({ '': stamp(0) }) } },
        well({ w: 300, h: 72 }),
        digits(PKG, 'txtLian', { size: 32, x: 16, y: 14, w: 130, h: 44, align: 'center' }),
        button('btnShare', '炫耀', { x: 160, y: 10, w: 128, h: 52 }),
      ),
    ),
  ),
  panel(
    BESIDE,
    ...['每一层都有奖', '上一只套娃开出'].map((words, page) => text('', words, { style: 'heading', x: 32, y: 24, show: { page } })),
    button('btnBonusGet', '已得奖励', { style: 'link', link: ['page', 1], x: 384, y: 20 }),
    button('', '返回奖池', { style: 'link', link: ['page', 0], x: 276, y: 20, show: { page: 1 } }),
    button('btnRate', '按住看概率', { style: 'link', x: 482, y: 20 }),
    list('lstBonus', 'comItem', { axis: 'x', align: 'center', x: 32, y: 84, w: 556, h: 80, gap: 14, select: 'none', scroll: false, show: { page: 0 } }),
    list('lstBonusGet', 'RewardCell', { axis: 'x', x: 32, y: 84, w: 556, h: 80, gap: 14, select: 'none', show: { page: 1 } }),
    well({ x: 32, y: 200, w: 556, h: 168 }, list('lstBanner', 'comBanner', { x: 20, y: 18, w: 516, h: 132, gap: 0, select: 'none', touch: false })),
    sentence({ x: 32, y: 388 }, {}, '我的钥匙', ['txtMyKey'], '把'),
    ...['开一只需要一把钥匙', '今天第一只免费', '已经开完了'].map((words, state) =>
      text('', words, { size: 20, color: 'dim', x: 288, y: 428, w: 300, align: 'center', show: { state } }),
    ),
    button('btnGift', '', {
      x: 32,
      y: 484,
      w: 232,
      controllers: { hasBuy: 2 },
      parts: ['钥匙礼包', '今日已购'].map((words, hasBuy) => text('', words, { style: 'heading', at: 'center', w: 200, align: 'center', show: { hasBuy } })),
    }),
    button('btnOpen', '开启', { style: 'primary', x: 288, y: 472, w: 300, h: 88 }),
  ),
)

/** Made by the code above the page. */
const RateUI = bare(
  PAGE.w,
  PAGE.h,
  {},
  slip(
    { at: 'top-right', x: -36, y: 72, w: 300, h: 380 },
    list('lstRate', 'RateItem', { x: 24, y: 20, w: 252, h: 340, gap: 0, select: 'none', scroll: false }),
  ),
)

/**
 * Even indexes turn to 10 and odd ones to −10. The last step, index 6 at 1.75, leaves the doll at
 * 10, and the frame at 2 in opening brings it back to 0.
 */
const shake = [0.25, 0.5, 0.75, 1, 1.25, 1.5, 1.75].map((at, i): [number, { turn: number }] => [at, { turn: i % 2 ? -10 : 10 }])
/**
 * Both dolls change at time 2. Until then comFace1 shakes while comFace2 stays unseen, and the
 * second frame of comFace2 repeats the first to hold it there; without it the doll would start to
 * fade in at 0. After that comFace1 grows from 1.4 to 2 and is gone at 2.3, and comFace2 reaches
 * its full size of 1.2 at 2.4.
 */
const opening = steps({
  comFace1: [[0, { turn: 0, alpha: 1, scale: 1.4 }], ...shake, [2, { turn: 0, alpha: 1, scale: 1.4 }], [2.3, { alpha: 0, scale: 2 }]],
  comFace2: [
    [0, { alpha: 0, scale: 0.6 }],
    [2, { alpha: 0, scale: 0.6 }],
    [2.4, { alpha: 1, scale: 1.2, ease: 'backOut' }],
  ],
})
/**
 * The keys in opening are the names of these two dolls, so they have to change together. comFace1
 * comes second and so lies over comFace2 until it fades. Both are centred in the square of 560:
 * (560 − 200) / 2 = 180 and (560 − 270) / 2 = 145.
 */
const OpenUI = screen(
  {},
  part(
    'com',
    { at: 'center', w: 560, h: 560, transitions: { t0: opening } },
    glow(560),
    use('comFace2', Doll, { x: 180, y: 145 }),
    use('comFace1', Doll, { x: 180, y: 145 }),
  ),
)

/**
 * The slider moves in whole steps, because it counts packs. The minus button ends at 194 and the
 * plus button starts at 566, so both keep 16 from the slider, which runs from 210 to 550.
 */
const GiftUI = dialog(
  '钥匙礼包',
  { icon: 'keyAll', w: 760, h: 520 },
  rich('txtTitle', '购买{item}，赠送{star}星币', { y: 116, w: 760, align: 'center' }),
  namedRewards('lstItem', 'GiftItemBox', 72, { y: 156, w: 760 }),
  button('btnSub', '', { mark: 'minus', x: 130, y: 272, w: 64 }),
  slider('slCount', { x: 210, y: 272, w: 340, whole: true }),
  button('btnAdd', '', { mark: 'plus', x: 566, y: 272, w: 64 }),
  row(
    { live: true, at: 'top', y: 352, gap: 4 },
    text('txtBuyCount', '00'),
    text('', '份，共'),
    text('txtMoneyCount', '000', { style: 'label', size: 22 }),
    text('', '朱玉'),
  ),
  text('', '每天只能购买一次', { style: 'hint', y: 386, w: 760, align: 'center' }),
  button('btnCancel', '取消', { x: 164, y: 424, w: 200 }),
  button('btnOK', '购买', { style: 'primary', x: 396, y: 424, w: 200 }),
)

// Some row sizes are tied to their lists. Three comBanner rows of 44 fill the 132 of lstBanner,
// and ten RateItem rows of 34 fill the 340 of lstRate, which does not scroll, so an eleventh would
// not fit.
uiPackage(PKG, {
  MainUI,
  RateUI,
  OpenUI,
  GiftUI,
  Doll,
  RewardCell: rewardCell(80),
  GiftItemBox: namedReward(holder('comItem', 72, 72, { x: 8 }), 72, { count: 'amount', isCountOptional: true, name: 'txtName', on: 'paper' }),
  comItem: bare(
    80,
    80,
    {},
    holder('box', 80, 80),
    text('txtTitle', '', { style: 'label', size: 18, outline: true, at: 'bottom', w: 80, align: 'center', touch: false }),
  ),
  comBanner: bare(516, 44, { as: 'label' }, rich('title', '', { size: 20, y: 6, w: 516, h: 32 })),
  RateItem: bare(252, 34, { on: 'paper' }, text('', '', { size: 20, w: 180 }), text('', '', { size: 20, color: 'accent', x: 180, w: 72, align: 'right' })),
  Digits: digitsFont({ l: '连' }, 32),
})
