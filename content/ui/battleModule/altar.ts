/** The altar's popup, with an item for each of its pages. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import { hudDisc, plate } from '../kit/hud'
import type { Box, Part } from '../kit/index'
import { bare, button, glow, holder, icon, list, loader, panel, part, pop, rich, steps, text, theme, well } from '../kit/index'

/**
 * Also the size of the loader in the popup, so a page fits its place there exactly.
 */
const PAGE = { w: 400, h: 300 }
const page = (details: Part, ...boxes: Box[]) => bare(PAGE.w, PAGE.h, details, ...boxes)
/**
 * The box stays 380 by 72 whatever the content; longer words are shrunk to fit it.
 */
const words = (name: string, content: string, y: number, color = 'main') =>
  text(name, content, { x: 10, y, w: 380, h: 72, color, align: 'center', shrink: true })
/**
 * The item is given by name and has to be among the exported items. The row does not scroll, so
 * its width is the limit: five cells of 64 with gaps of 16 take 384 of the 400, and a sixth would
 * need 464.
 */
const cells = (name: string, item: string, y: number) => list(name, item, { y, w: PAGE.w, h: 72, axis: 'x', gap: 16, align: 'center', scroll: false })
/**
 * One object for both answer pages, so code finds "txtContent" in the same place on either.
 */
const answer = rich('txtContent', '', { x: 10, y: 8, w: 380, h: 72, align: 'center' })
const seconds = text('txtTime', '10s', { style: 'number', x: 344, w: 56, color: 'accent', align: 'right' })
/**
 * Buttons are named btn0, btn1 and so on, in the order of the titles. Each is 64 high with 12
 * between them: three from y 56 stand at 56, 132 and 208 and end at 272, within the page's 300. A
 * fourth would not fit.
 */
const options = (y: number, ...titles: string[]) => titles.map((title, i) => button(`btn${i}`, title, { x: 10, y: y + 76 * i, w: 380, h: 64 }))

const SECTORS = [0, 1, 2, 3, 4, 5, 6, 7, 8]
/**
 * Sectors run row by row, three to a row. Sector 5 is the third of the second row: x 104 + 128 =
 * 232, y 92 + 64 = 156.
 */
const sector = (i: number) => ({ x: 104 + 64 * (i % 3), y: 92 + 64 * Math.floor(i / 3) })

/**
 * The keys are the urls that the table of contents below refers to, so a renamed page has to be
 * renamed there as well.
 */
const pages = {
  UnableSacrifice: page({}, words('txtReason', '', 100)),
  UiSacrificeEvent: page({}, words('', '选一件道具摆上贡台\n是福是祸，摆上才知道', 30), cells('itemList', 'SacrificeItem', 150)),
  UiBuffEvent: page(
    {},
    words('txtDesc', '烛火转红，阴风阵阵\n身上的气息变了', 16),
    cells('buffList', 'GongStationBuffItem', 112),
    words('txtBuffDesc', '', 200, 'accent'),
  ),
  DoubleOptionDialog: page({}, seconds, words('', '一个小鬼钻了出来：\n陪我玩捉迷藏吧！', 16), ...options(120, '不玩', '好呀')),
  MultOptionDialog: page({}, seconds, text('', '想问什么？只答一件事。', { w: 400, align: 'center' }), ...options(56, '问题', '问题', '问题')),
  AnswerFiveTips: page(
    {},
    answer,
    part(
      'fiveProp',
      { x: 140, y: 100, w: 120, h: 120, controllers: { ctrlType: 6 } },
      ...ELEMENTS.flatMap((one) => elementBadge(one, 120, { show: { ctrlType: one.id } })),
    ),
  ),
  AnswerLocation: page(
    { controllers: { ctrlLocation: SECTORS.length } },
    answer,
    ...SECTORS.flatMap((i) => [
      well({ ...sector(i), w: 60, h: 60 }),
      icon('signal', 44, undefined, { x: sector(i).x + 8, y: sector(i).y + 7, show: { ctrlLocation: i } }),
    ]),
  ),
}

/** By `GongStationType`: the item with that page's content. */
const CONTENT = ['', 'UnableSacrifice', '', 'UiSacrificeEvent', 'UiBuffEvent', 'DoubleOptionDialog', 'MultOptionDialog', 'AnswerFiveTips', 'AnswerLocation']

/**
 * Puts the other light out at once and lets the lit one rise from nothing to 0.9 in half a second.
 * The first step must also make it visible, because both lights start hidden and alpha alone would
 * not bring them up.
 */
const lighting = (lit: string, other: string) =>
  steps({
    [other]: [[0, { visible: false }]],
    [lit]: [
      [0, { visible: true, alpha: 0 }],
      [0.5, { alpha: 0.9 }],
    ],
  })

/**
 * Stays hidden until one of the two lighting transitions of the popup shows it. They address it by
 * this name.
 */
const candleLight = (name: string, color: string) => part(name, { x: 0, y: 100, w: 220, h: 220, hidden: true, opaque: false }, glow(220, {}, color))

/**
 * c1 has a page for each entry of the table above, nine in all. Empty entries are dropped from the
 * looks, so pages 0 and 2 give the loader no url, while page 3 loads "UiSacrificeEvent". The
 * altar's icon shows on pages 0 to 4 and leaves the dialogs and answers, from page 5 on.
 */
const GongStation = bare(
  600,
  400,
  {
    pivot: [0.5, 0.5],
    controllers: { c1: CONTENT.length },
    transitions: {
      transShow: pop('in'),
      transHide: pop('out'),
      transGreen: lighting('greenLight', 'yellowLight'),
      transYellow: lighting('yellowLight', 'greenLight'),
    },
  },
  panel({ w: 600, h: 400 }),
  text('', '贡台', { style: 'dialog', y: 20, w: 600, color: 'accent', align: 'center' }),
  candleLight('greenLight', theme.element.wood[1]),
  candleLight('yellowLight', theme.seal[0]),
  icon('altar', 128, undefined, { x: 46, y: 150, show: { c1: [0, 1, 2, 3, 4] } }),
  holder('dbBox', 0, 0, { x: 88, y: 310, scale: 0.6 }),
  loader('contentLoader', { x: 180, y: 80, ...PAGE, looks: { c1: Object.fromEntries(CONTENT.flatMap((url, type) => (url ? [[type, { url }]] : []))) } }),
)

/**
 * The index is the page of c1, and the number of pages follows the list, so another line needs no
 * other change.
 */
const MEETINGS = ['被你找到啦！\n再来，再来！', '又被找到了……\n最后再藏一次！', '不玩啦，\n这个送给你！']
/**
 * t0 plays by itself when the popup appears; t1, which closes it, has to be started by code.
 */
const FindGhostBoyTips = bare(
  480,
  300,
  { pivot: [0.5, 0.5], controllers: { c1: MEETINGS.length }, transitions: { t0: pop('in'), t1: pop('out') }, auto: ['t0'] },
  plate({ w: 480, h: 300 }),
  holder('dbBox', 0, 0, { x: 120, y: 250, scale: 0.7 }),
  ...MEETINGS.map((said, i) => text('', said, { size: 26, x: 236, y: 104, w: 230, h: 84, show: { c1: i } })),
)

/**
 * GhostOldManAnswer is built like the pages but has no entry in the table of contents, so no page
 * of the popup's c1 loads it.
 */
export const items = {
  SacrificeItem: bare(64, 64, {}, holder('imgContainer', 64, 64)),
  GongStationBuffItem: bare(64, 64, {}, hudDisc(64), holder('imgContainer', 44, 44, { x: 10, y: 10 })),
  ...pages,
  GhostOldManAnswer: page({}, words('txtContent', '', 100)),
  GongStation,
  FindGhostBoyTips,
}
