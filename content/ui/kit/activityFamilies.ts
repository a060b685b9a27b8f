/** Pages that exist twice. Their classes stand in `src/widgets/features/activity/families/`. */
import { freeLevelFrom } from '#content/tables/rows/star_2'
import { rowsOf } from '#content/tables/rowsOf'
import {
  activityPage,
  BESIDE,
  contentPage,
  doneText,
  mainButton,
  offer,
  panelHeading,
  popup,
  priceButton,
  rewardList,
  sentence,
  testerButtons,
} from './activity'
import type { Banner } from './banner'
import { banner } from './banner'
import { button } from './buttons'
import { check, input } from './controls'
import { group, row } from './flow'
import { cellHolder } from './offers'
import { panel, tag, well } from './panels'
import { holder, part } from './parts'
import { face, icon } from './pictures'
import { buttonFace, buttonFaces, buttonShade } from './surfaces'
import { rewardCell } from './tasks'
import type { Box, Part, Place, WordStyle } from './types'
import { text } from './words'

export const GRADES = [...new Set(rowsOf('star_2').map(({ bigName }) => bigName))]

/** By the controller "grade" of the part around it. */
export const gradeName = (style: WordStyle) => GRADES.map((name, grade) => text('', name, { style: 'label', ...style, show: { grade } }))

// --- a gift for stars

/** Where the code puts the badge of the grade, and how large. */
interface BadgeSpot {
  x: number
  y: number
  scale: number
  /** Whether every package has to show the grade's step. Ours always does. */
  hasStep: boolean
}

/** The badge as it was drawn, without its empty edge. */
const BADGE = 180

/** Only the first grade has numbered levels. */
const step = (place: Place) =>
  row(
    { gap: 4, live: true, ...place },
    text('', '第', { size: 20 }),
    text('numTxt', '1', { size: 20, color: 'accent' }),
    text('', '段', { size: 20, looks: { grade: { 0: { text: '级' } } } }),
  )

function campGoal(camp: 'Man' | 'Ghost', x: number, { x: left, y: top, scale, hasStep }: BadgeSpot): Box[] {
  const [name, sign] = camp === 'Man' ? ['五行者', 'human'] : ['审判者', 'ghost']
  const size = { x, y: 76, w: 270, h: 156 }
  // The badge stands in the middle of the room beside the words.
  const spot = { x: 75 - (BADGE * scale) / 2 - left, y: 79 - (BADGE * scale) / 2 - top }
  return [
    well(size, text('', name, { style: 'heading', x: 146, y: 32 })),
    part(
      `grade${camp}`,
      { x: x + spot.x, y: size.y + spot.y, w: size.w - spot.x, h: size.h - spot.y, controllers: { grade: GRADES.length, finish: 2 } },
      ...gradeName({ x: 146 - spot.x, y: 76 - spot.y, w: 110 }),
      hasStep ? step({ x: 146 - spot.x, y: 104 - spot.y }) : text('levelTxt', '第{level}级', { size: 20, x: 146 - spot.x, y: 104 - spot.y, optional: true }),
    ),
    group(`grp${camp}Finish`, size, icon(sign, 88, 'accent', { x: 32, y: 34 }), tag('', '已达成', 'done', { x: 146, y: 84 })),
  ]
}

export function starGiftItems(
  title: string,
  stars: number,
  badge: BadgeSpot,
  head: Pick<Banner, 'accent' | 'emblem' | 'sentence' | 'seed'>,
): Record<string, Box> {
  const MainUI = activityPage(
    { controllers: { c1: 2, canGet: 2 } },
    ...offer(
      { ...head, title },
      panelHeading(`任一阵营在自由赛达到${freeLevelFrom(stars)}`),
      ...campGoal('Man', 32, badge),
      ...campGoal('Ghost', 318, badge),
      ...['老灯客也有份', '新灯客的贺礼'].map((words, c1) => text('', words, { color: 'dim', y: 252, w: BESIDE.w, align: 'center', show: { c1 } })),
      rewardList('lstReward', 'RewardCell', 136, { y: 300, w: BESIDE.w }),
      mainButton('btnGet', '领取', { show: { canGet: 1 } }),
      doneText('尚未达成', { show: { canGet: 0 }, alpha: 0.6 }),
    ),
  )
  const PopupUI = popup(
    `自由赛达到${freeLevelFrom(stars)}`,
    { icon: 'gift', w: 720, h: 460, close: { optional: true } },
    text('', '夜路越走越亮，收下这份贺礼', { y: 120, w: 720, align: 'center' }),
    rewardList('lstReward', 'RewardCell', 136, { y: 180, w: 720 }),
    button('btnGet', '领取', { style: 'primary', x: 250, y: 356, w: 220 }),
  )
  return { MainUI, PopupUI, RewardCell: rewardCell(136) }
}

// --- a skin for both camps

const SKIN_BUTTON = { at: 'bottom', y: -32, w: 300, h: 88 } as const
/** It leads to a battle while something is missing, and is lit once the skin can be had. */
const skinButton = button('btnGetReward', '', {
  ...SKIN_BUTTON,
  style: 'bare',
  controllers: { due: ['no', 'yes'] },
  show: { received: 0 },
  parts: [
    face(buttonShade('primary'), { at: 'fill', show: { due: 'yes' } }),
    face(buttonFace('plain', 88), { at: 'fill', show: { due: 'no' } }),
    face(buttonFace('primary', 88), { at: 'fill', show: { due: 'yes' } }),
    text('title', '领取皮肤', {
      style: 'heading',
      size: 36,
      color: buttonFaces.plain.label,
      at: 'center',
      w: 280,
      align: 'center',
      looks: { due: { yes: { color: buttonFaces.primary.label } } },
    }),
  ],
})

interface SkinHead extends Banner {
  /** The part that holds the skin's cell. */
  bonusPart?: string
  /** The page names no end. Its code fills in one all the same. */
  isEndless?: boolean
}

/** `goals` stand between y 76 and 330 of the panel. */
export function campSkinPage({ bonusPart, isEndless, ...head }: SkinHead, onBanner: Box[], ...goals: Box[]): Box {
  const cellPlace = { x: 32, y: 344 }
  return contentPage(
    { controllers: { received: 2 } },
    banner({ ...head, tall: true }, ...onBanner),
    panel(
      BESIDE,
      panelHeading('两个阵营都要达成'),
      ...goals,
      bonusPart ? part(bonusPart, cellPlace, holder('itemBox', 104, 104)) : cellHolder('itemBox', 104, 1, cellPlace),
      text('', '永久皮肤', { style: 'heading', x: 156, y: isEndless ? 362 : 344 }),
      text('', '已有则得20精粹', { size: 20, color: 'dim', x: 156, y: isEndless ? 406 : 384 }),
      sentence({ x: 156, y: 414, hidden: isEndless }, { size: 20 }, ['txtEndTime', '2026年12月31日 23:59'], '截止'),
      skinButton,
      doneText('已领取', { show: { received: 1 } }),
    ),
    input('dbgInputWinCnt', '胜场', { x: 12, y: 516, w: 140, show: { debug: 1 } }),
    testerButtons({ dbgSetWinCnt: '设置胜场', dbgReset: '重置' }, { x: 164, y: 526 }),
  )
}

/** It is ticked by code alone. */
export const goalTick = (name: string, place: Place) => check(name, '', { ...place, touch: false })

// --- two packs

/** Five cells fit beside one another. */
export const PACK_CELL = 84

/** `n`: 1 or 2. */
export function packCard(n: number, title: string, place: Place & Box, ...boxes: Box[]): Box {
  return panel(
    place,
    panelHeading(title),
    rewardList(`lstBonus${n}`, 'RewardCell', PACK_CELL, { y: 90, w: place.w }),
    ...boxes,
    priceButton(`btnBuy${n}`, 'emoney', { at: 'bottom', y: -24, w: 220 }),
  )
}

// --- a notice at the login

export function loginNotice(title: string, details: Part & Box & { icon: string }, ...boxes: Box[]): Box {
  return popup(title, { ...details, sheetName: 'uiCom' }, ...boxes, check('btnSelect', '今日不再提示', { x: 48, y: details.h - 92 }))
}

// --- a page that only tells of something

/** Three things that it offers, one below the other; the boxes stand below them. */
export function showcase(head: Banner, heading: string, points: [sign: string, title: string, words: string][], ...boxes: Box[]): Box[] {
  const point = ([sign, title, words]: string[], i: number) =>
    well(
      { x: 32, y: 76 + 112 * i, w: 556, h: 100 },
      icon(sign, 52, undefined, { x: 24, y: 24 }),
      text('', title, { style: 'number', x: 100, y: 16 }),
      text('', words, { size: 20, color: 'dim', x: 100, y: 52 }),
    )
  return offer(head, panelHeading(heading), ...points.map(point), ...boxes)
}

/** The line between a showcase's points and its main button. */
export const ABOVE_BUTTON = { y: 422, w: BESIDE.w, align: 'center' } as const
