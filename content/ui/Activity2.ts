/*
 * Describes a night event page with a seven-day login reward on top and a list of quests below it.
 * The page's q0Stat controller picks the face behind the top row, and the claim button in quest0
 * names the same controller. The quests use QuestListItem, and their sentences are given by row
 * name in the list.
 */
import { BELOW, contentPage, drawnCell, testerButtons } from './kit/activity'
import { banner, claimButton, face, icon, list, part, rewardCell, taskRow, text, theme, uiPackage } from './kit/index'
import { rowFace, rowFaceWithGift, tagFace } from './kit/surfaces'

/**
 * Places the face of the tag and also gives the middle of the date text: 252 + 184 / 2 = 344 and
 * 46 + 28 / 2 = 60. The text therefore follows when the tag moves.
 */
const TAG = { x: 252, y: 46, w: 184, h: 28 }
/**
 * The faces and quest0 share this place and have to cover each other exactly. The row is 96 high
 * and the list starts 104 down, which leaves 8 between them.
 */
const FIRST = { ...BELOW, h: 96 }

const quest0 = part(
  'quest0Com',
  { ...FIRST, cut: { x: 412 } },
  text('', '夜幕之约：累计登录7天', { style: 'number', x: 32, y: 32 }),
  part(
    '',
    { at: 'right', x: -204, w: 76, h: 76 },
    ...drawnCell(76, 4, icon('emoney', 44, theme.currency.emoney.join(' > '), { x: 16, y: 14 })),
    text('', '60', { style: 'label', outline: true, at: 'bottom-right', x: -5, w: 76, align: 'right' }),
  ),
  claimButton('btnReceive', { at: 'right', x: -20, state: 'q0Stat', counts: true }),
)

/**
 * The two faces divide the three pages of q0Stat: page 1 has the gift face, pages 0 and 2 the
 * plain one. The list loses the same 104 in height that it moves down, so its lower edge stays
 * where BELOW ends.
 */
const ActivityUI = contentPage(
  { cut: { y: 480 }, controllers: { q0Stat: 3 } },
  banner(
    { accent: 'violet', emblem: 'lamp', title: '夜幕有礼', sentence: '天黑以后，镇上处处有礼', seed: 2 },
    face(tagFace('time'), TAG),
    // Around the middle of the tag, because the dates are shorter than their names.
    text('txtActivityTime', '{startTime}～{endTime}', {
      style: 'label',
      size: 18,
      color: theme.inkOnLamp,
      x: TAG.x + TAG.w / 2,
      y: TAG.y + TAG.h / 2,
      pivot: [0.5, 0.5, 1],
    }),
  ),
  face(rowFace(96), { ...FIRST, show: { q0Stat: [0, 2] } }),
  face(rowFaceWithGift(96), { ...FIRST, show: { q0Stat: 1 } }),
  quest0,
  list('lstQuest', 'QuestListItem', {
    ...BELOW,
    y: BELOW.y + 104,
    h: BELOW.h - 104,
    select: 'none',
    rows: { quest1: '完成{req}场对战{progress}', quest2: '赢下{req}场对战{progress}', quest3: '送出{req}份礼物给灯友{progress}' },
  }),
  testerButtons({ dbgAddCnts: '加一', dbgReset: '重置' }),
)

const QuestListItem = taskRow('RewardCell', BELOW.w, { as: 'label', names: { bonusList: 'lstPrize', btnGet: 'btnReceive', state: 'stat' } })

uiPackage('Activity2', { ActivityUI, QuestListItem, RewardCell: rewardCell() })
