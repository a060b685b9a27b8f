/*
 * Builds the two gift pages, received and sent, from one maker, with the items of their lists.
 * Both pages keep their content in a part named com and use the same names inside it, so one piece
 * of code can fill either. The received page leaves room on the right for the list of givers, from
 * which a gift can be returned.
 */
import { bare, button, chosen, glow, holder, icon, list, listRow, panel, part, pictureHolder, rule, text, well } from '../kit/index'
import { sexSigns } from '../kit/profile'
import { nothingYet, PAGE, tabPage } from './page'

/**
 * The index from map becomes the page number, so 魅力 belongs to type 0 and 壕气 to type 1. Swapping
 * the words would swap the labels on the items.
 */
const byTab = <T>(make: (word: string, page: number) => T) => ['魅力', '壕气'].map(make)

const GiftItemCom = bare(
  164,
  212,
  { controllers: { state: 2, type: 2, isNew: 2 } },
  well({ x: 6, y: 8, w: 152, h: 198 }),
  glow(150, { x: 7, y: 6, alpha: 0.25 }),
  pictureHolder('iconContainer', 168, 96, { x: 34, y: 24 }),
  text('numTxt', '', { style: 'number', size: 20, x: 70, y: 104, w: 80, align: 'right', outline: true }),
  text('nameTxt', '', { style: 'label', x: 10, y: 136, w: 144, align: 'center' }),
  ...byTab((word, type) => text('', word, { style: 'hint', x: 40, y: 168, show: { type } })),
  text('charmTxt', '', { style: 'hint', color: 'accent', x: 84, y: 168, w: 64 }),
  chosen({ x: 3, y: 5, w: 158, h: 204, flat: true, touch: false, show: { state: 1 } }),
  holder('redDotBox', 24, 24, { x: 138, y: 2 }),
)

/**
 * At state 0 the button for returning a gift is there. At 1 and 2 a word takes its place, hence
 * the i + 1. The sign for the sex sits in a part of its own, so its controller gender has to be
 * set there and not on the row.
 */
const ReceiveItemCom = listRow(
  460,
  88,
  { controllers: { state: 3 } },
  holder('headIconCom', 64, 64, { x: 14, y: 12 }),
  part('gender', { x: 62, y: 56, w: 28, h: 28, scale: 0.8, opaque: false, controllers: { gender: 3 } }, ...sexSigns('gender')),
  text('nameTxt', '', { style: 'label', x: 96, y: 10, w: 220 }),
  holder('imageContainer', 48, 48, { x: 94, y: 42, scale: 0.75 }),
  text('receiveTxt', '', { style: 'label', color: 'accent', x: 138, y: 46, w: 120 }),
  button('sendBackBtn', '回赠', { at: 'right', x: -14, w: 116, h: 52, show: { state: 0 } }),
  ...['已回赠', '对方回礼'].map((words, i) => text('', words, { color: 'dim', at: 'right', x: -14, w: 116, align: 'center', show: { state: i + 1 } })),
)

/**
 * For received gifts three items of 164 and two gaps of 2 make 496, so the list ends at x 516 and
 * leaves room for receiveList at 552. That second list needs tab at 0, a controller on com and not
 * on the page.
 */
const giftPage = (isReceived: boolean) =>
  tabPage(
    { cut: { x: 300, y: 400 } },
    part(
      'com',
      { ...PAGE, controllers: { tab: 2, state: 2 } },
      panel(PAGE),
      icon(isReceived ? 'charm' : 'luck', 36, undefined, { x: 30, y: 24 }),
      text('', isReceived ? '魅力值' : '壕气值', { style: 'heading', x: 78, y: 24 }),
      text('charmTxt', '', { style: 'number', size: 28, color: 'accent', x: 172, y: 23, w: 240 }),
      text('', isReceived ? '收到礼物会增加魅力值' : '送出礼物会增加壕气值', { style: 'hint', x: 700, y: 30, w: 308, align: 'right' }),
      rule(988, { x: 24, y: 80 }),
      list('giftList', 'GiftItemCom', { x: 20, y: 92, w: isReceived ? 496 : 994, h: 480, columns: 3, gap: 2, select: 'none' }),
      list('receiveList', 'ReceiveItemCom', { x: 552, y: 100, w: 460, h: 472, select: 'none', show: { tab: 0 } }),
      nothingYet('gift', isReceived ? '还没有收到礼物' : '还没有送出礼物', 230),
    ),
  )

/**
 * The number in the name tells the pages apart: 1 for received gifts, 2 for sent ones.
 */
export const giftItems = { GiftCom1: giftPage(true), GiftCom2: giftPage(false), GiftItemCom, ReceiveItemCom }
