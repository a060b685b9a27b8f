/** Pages of the activity centers. The classes that fill them stand in `src/widgets/features/activity/`. */
import type { Banner } from './banner'
import { banner } from './banner'
import { button, iconButton } from './buttons'
import { list } from './controls'
import { row } from './flow'
import { panel, tag } from './panels'
import { bare, holder } from './parts'
import { font } from './pictures'
import { rewardCell, taskRow } from './tasks'
import { theme } from './theme'
import type { Box, Part, Place, WordStyle } from './types'
import { text } from './words'

export const PAGE = { w: 1036, h: 592 }
/** Where the rest begins, below a wide banner and beside a tall one. */
export const BELOW = { y: 184, w: PAGE.w, h: 408 }
export const BESIDE = { x: 416, w: 620, h: PAGE.h }

/** With the controller "debug", for `testerButtons`. */
export function activityPage(details: Part, ...boxes: Box[]): Box {
  return bare(PAGE.w, PAGE.h, { ...details, controllers: { debug: 2, ...details.controllers } }, ...boxes)
}

/** Only debug runs show them: child name → words. */
export function testerButtons(names: Record<string, string>, place: Place = { x: 560, y: 4 }): Box {
  return row({ ...place, gap: 12, show: { debug: 1 } }, ...Object.entries(names).map(([name, words]) => button(name, words, { style: 'link' })))
}

/** On a wide banner, behind a title of four characters; on a tall one below the sentence. */
export const timeTag = (name: string, w: number, words = '', place: Place = { x: 252, y: 46 }) => tag(name, words, 'time', { w, ...place })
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

/** For `showFigure` of a page, on a tall banner without an emblem of its own. */
export const figureHolder = (name: string, place: Place = {}) => holder(name, 200, 270, { x: 55, y: 185, scale: 1.3, touch: false, ...place })

/** The item "Digits" of a package whose code writes letters for words: `{ y: '月', r: '日' }`. */
export function digitsFont(letters: Record<string, string>) {
  return font({ ...Object.fromEntries([...'0123456789:-'].map((char) => [char, char])), ...letters }, 32, '#FFFFFF')
}

/** A text in the "Digits" of that package. */
export function digits(pkg: string, name: string, style: WordStyle): Box {
  return text(name, '', { font: `ui://${pkg}/Digits`, size: 24, color: theme.lamp[1], h: 34, ...style })
}
