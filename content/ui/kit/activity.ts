/** Pages of the activity centers. The classes that fill them stand in `src/widgets/features/activity/`. */

import type { Banner } from './banner'
import { banner } from './banner'
import type { ButtonStyle } from './buttons'
import { button, iconButton, markButton } from './buttons'
import { cellFloor, cellFrame } from './cells'
import { list } from './controls'
import { row } from './flow'
import { sheetHead } from './heads'
import { pop, steps } from './motion'
import { glow, panel, paper, tag } from './panels'
import { bare, holder, part, screen } from './parts'
import { face, numberFont } from './pictures'
import { rewardCell, taskRow } from './tasks'
import { theme } from './theme'
import type { Box, Flow, Part, Place, WordStyle } from './types'
import { text } from './words'

export const PAGE = { w: 1036, h: 592 }
/** Where the rest begins, below a wide banner and beside a tall one. */
export const BELOW = { y: 184, w: PAGE.w, h: 408 }
export const BESIDE = { x: 416, w: 620, h: PAGE.h }

/** Grows evenly with its center, or where it is cut. With the controller "debug", for `testerButtons`. */
export function activityPage(details: Part, ...boxes: Box[]): Box {
  return bare(PAGE.w, PAGE.h, { ...details, cut: { x: 'even', y: 'even', ...details.cut }, controllers: { debug: 2, ...details.controllers } }, ...boxes)
}

/** For packages that keep everything in a part "content", the controllers too. */
export function contentPage({ cut, controllers, ...details }: Part, ...boxes: Box[]): Box {
  const whole = { ...details, ...PAGE, cut: { x: 'even', y: 'even', ...cut }, controllers: { debug: 2, ...controllers } } as const
  return bare(PAGE.w, PAGE.h, {}, part('content', { ...whole, at: 'fill' }, ...boxes))
}

/** What stands below a wide banner in place of a list. It grows evenly by itself, so its page is cut there, not even. */
export function below(...boxes: Box[]): Box {
  return part('', { ...BELOW, opaque: false, cut: { x: 'even', y: 'even' } }, ...boxes)
}

/** Buttons that are shown only in debug runs: child name → words. */
export function testerButtons(names: Record<string, string>, place: Place = { x: 560, y: 4 }): Box {
  return row({ ...place, gap: 12, show: { debug: 1 } }, ...Object.entries(names).map(([name, words]) => button(name, words, { style: 'link' })))
}

/** On a wide banner, behind a title of four characters; on a tall one below the sentence. */
export const timeTag = (name: string, w: number, words: string) => tag(name, words, 'time', { w, x: 252, y: 46 })
export const helpButton = (name = 'btnHelp') => iconButton(name, 'help', '', { at: 'top-right', x: -12, y: 12 })
export const oneKeyButton = () => button('btnOneKey', '一键领取', { x: 572, y: 84, w: 168 })

/** The one main action of a page, at the foot of its panel. */
export const mainButton = (name: string, words: string, place: Place = {}) =>
  button(name, words, { style: 'primary', w: 300, h: 88, at: 'bottom', y: -32, ...place })

/** The heading of a panel that stands beside a tall banner. */
export const panelHeading = (words: string) => text('', words, { style: 'heading', x: 32, y: 24 })

/** A tall banner and a panel with the boxes. */
export function offer(head: Banner, ...boxes: Box[]): Box[] {
  return [banner({ ...head, tall: true }), panel(BESIDE, ...boxes)]
}

/** For `RewardRow`, in the middle of its width; `cell` names a `rewardCell` of that size. */
export function rewardList(name: string, cell: string, size: number, place: Place & { align?: 'center' | 'right' }): Box {
  return list(name, cell, { axis: 'x', align: 'center', h: size, gap: size > 100 ? 24 : 12, select: 'none', scroll: false, ...place })
}

/** The items that a `taskList` needs in its package. */
export const taskItems = (...row: [w?: number, details?: Parameters<typeof taskRow>[2]]) => ({
  RewardCell: rewardCell(),
  TaskListItem: taskRow('RewardCell', ...row),
})

/** For `TaskPage`. */
export const taskList = (place: Place = BELOW) => list('lstTask', 'TaskListItem', { select: 'none', ...place })

/** A cell whose item is drawn, because no code fills it. */
export function drawnCell(size: number, quality: number, ...pictures: Box[]): Box[] {
  return [face(cellFloor(quality, size)), ...pictures, face(cellFrame(quality, size))]
}

/** The holder that `showFigure` of a page fills, on a tall banner without an emblem of its own. */
export const figureHolder = (name: string, place: Place = {}) => holder(name, 200, 270, { x: 55, y: 185, scale: 1.3, touch: false, ...place })

/** Like `figureHolder`, for a figure that stands at the holder's origin. */
export const feetHolder = (name: string) => holder(name, 1, 1, { x: 185, y: 536, scale: 1.3, touch: false })

/** The item "Digits" of a package whose code writes letters for words: `{ y: '月', r: '日' }`. Size and colour are the font's own. */
export function digitsFont(letters: Record<string, string>, size = 20, color: string = theme.lamp[1]) {
  return numberFont({ ':': ':', '-': '-', ...letters }, size, color)
}

/** A text in the "Digits" of that package. */
export function digits(pkg: string, name: string, style: WordStyle): Box {
  return text(name, '', { font: `ui://${pkg}/Digits`, size: 24, color: theme.lamp[1], h: 34, ...style })
}

type Popup = Part & Box & { icon: string; close?: Place; hasContent?: true; sheetName?: string }

/** A popup on a screen of its own, which is paper with the boxes; its close button is "btnClose". `hasContent`: as for `contentPage`; `sheetName`: of a part around the paper. */
export function popup(title: string, details: Popup, ...boxes: Box[]): Box {
  const { icon, close, hasContent, sheetName, controllers, w, h, ...rest } = details
  const drawn = paper(
    sheetName ? { w, h } : { at: 'center', w, h },
    ...sheetHead(icon, title, w),
    markButton('btnClose', 'close', { x: w - 90, y: 18, ...close }),
    ...boxes,
  )
  const sheet = sheetName ? part(sheetName, { at: 'center', w, h, opaque: false }, drawn) : drawn
  const whole = { ...rest, pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out'), ...rest.transitions } } satisfies Part
  return hasContent ? screen(whole, part('content', { at: 'fill', w: 1280, h: 720, controllers }, sheet)) : screen({ ...whole, controllers }, sheet)
}

type Word = string | [name: string, sample?: string]

/** Words and named numbers in one line, which moves together when a number is short: "截止", ['txtMonth'], "月". */
export function sentence(place: Flow, style: WordStyle, ...words: Word[]): Box {
  const boxes = words.map((one) => (typeof one === 'string' ? text('', one, style) : text(one[0], one[1] ?? '00', { ...style, color: 'accent' })))
  return row({ gap: 4, live: true, ...place }, ...boxes)
}

export const videoButton = (name: string, words: string, place: Place) => button(name, words, { icon: 'skill', h: 52, ...place })

/** Between the sentence of a tall banner and its moon. */
const UNDER_SENTENCE = 123
export const underTitle = (...words: Word[]) => sentence({ at: 'top', y: UNDER_SENTENCE }, { size: 20 }, ...words)
export const digitsUnderTitle = (pkg: string, name: string, place: Place = {}) =>
  digits(pkg, name, { size: 20, y: UNDER_SENTENCE, w: 400, align: 'center', ...place })

/** In place of a main button. */
export const doneText = (words: string, place: Place) =>
  text('', words, { style: 'dialog', color: 'good', at: 'bottom', y: -54, w: 300, align: 'center', ...place })

/** A button whose title is a price in that currency. */
export function priceButton(name: string, currency: 'money' | 'smoney' | 'emoney', style: ButtonStyle): Box {
  return button(name, '0', {
    ...style,
    icon: currency,
    iconColor: style.style === 'primary' ? theme.currency[currency][1] : theme.currency[currency].join(' > '),
  })
}

/** For `flash`: a light that swells and fades. */
export function flashing(name: string, size: number, place: Place): Box {
  const t0 = steps({
    '': [
      [0, { alpha: 0, scale: 0.6 }],
      [0.2, { alpha: 1, scale: 1 }],
      [0.8, { alpha: 0, scale: 1.2 }],
    ],
  })
  return part(name, { ...place, hidden: true, touch: false, pivot: [0.5, 0.5], transitions: { t0 } }, glow(size, { alpha: 1 }))
}
