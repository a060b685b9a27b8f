/*
 * Lays out a dialog of players to follow, with a list in two columns, a button for another batch
 * and one to follow them all. The list asks for its row by the name 'item', so that string and the
 * key in the package must agree. Dialog and row each have a gift controller of their own: the
 * first picks the hint at the top, the second shows the gift button.
 */
import { button, dialog, holder, list, listRow, markButton, text, uiPackage } from './kit/index'
import { emptyNote, nameLine, smallButton } from './kit/social'

const W = 1120

/**
 * Two rows take 1032 of the list's 1040. isFriend swaps the follow button for the words in the
 * same corner.
 */
const item = listRow(
  516,
  96,
  { controllers: { sex: 3, isFriend: 2, gift: 2 } },
  holder('imgHead', 72, 72, { x: 14, y: 12 }),
  nameLine('labName', { x: 100, y: 20 }),
  text('labDesc', '', { size: 18, color: 'dim', x: 100, y: 60, w: 400 }),
  smallButton('btnSendGift', '送礼', { at: 'top-right', x: -112, y: 8, show: { gift: 1 } }),
  smallButton('btnFollow', '关注', { at: 'top-right', x: -16, y: 8, show: { isFriend: 0 } }),
  text('', '已关注', { style: 'label', color: 'good', at: 'top-right', x: -16, y: 20, w: 88, align: 'center', show: { isFriend: 1 } }),
)

const MainUI = dialog(
  '推荐关注',
  { icon: 'recommend', w: W, h: 620, close: false, controllers: { gift: 2, empty: 2 } },
  text('', '还没有关注的人，先认识几位镇上的名人吧', { style: 'hint', x: 260, y: 42, show: { gift: 0 } }),
  text('', '还没有关注的人，可以把礼物送给镇上的名人', { style: 'hint', x: 260, y: 42, show: { gift: 1 } }),
  markButton('btnClose', 'close', { x: W - 90, y: 18 }),
  list('lstRecommend', 'item', { x: 40, y: 114, w: W - 80, h: 384, columns: 2, select: 'none' }),
  emptyNote('friends', '暂时没有玩家可推荐', { at: 'center', y: -10, show: { empty: 1 } }),
  button('btnChange', '换一批', { x: W / 2 - 236, y: 516, w: 220 }),
  button('btnFollowAll', '全部关注', { style: 'primary', x: W / 2 + 16, y: 516, w: 220 }),
)

uiPackage('Recommend', { item, MainUI })
