/*
 * Builds the window that announces a new role: the role's picture on the left, its date and two
 * sentences on the right, and a check box and a button below. The month and day texts start empty
 * and have to be filled in three places: txtDate2, dateCom1 and dateCom2.
 */
import { skinLooks } from '#content/skinLooks'
import { sentence } from './kit/activity'
import type { Box, Place } from './kit/index'
import { bare, button, check, closeMark, figure, panel, paper, part, pop, sheetHead, text, uiPackage } from './kit/index'

/**
 * Both sentences use the child names txtMonth and txtDate, so reach them through their own part,
 * dateCom1 or dateCom2.
 */
function date(name: string, place: Place, ...tail: string[]): Box {
  return part(name, { ...place, w: 400, h: 36 }, sentence({}, { size: 22 }, ['txtMonth'], '月', ['txtDate'], '日', ...tail))
}

const BIG = { style: 'title', size: 72, color: 'accent', w: 92, align: 'right' } as const

/** When a number has only one digit, its unit moves to the left. */
const txtDate2 = part(
  'txtDate2',
  { x: 372, y: 176, w: 400, h: 100, controllers: { monthPos: 2, dayPos: 2 } },
  text('monthTxt', '', { ...BIG, looks: { monthPos: { 1: { x: -14 } } } }),
  text('', '月', { style: 'title', x: 98, y: 36 }),
  text('dayTxt', '', { ...BIG, x: 144, looks: { dayPos: { 1: { x: 130 } } } }),
  text('', '日', { style: 'title', x: 242, y: 36 }),
)

const ui = part(
  'ui',
  { as: 'button', options: { sound: '', changeStateOnClick: false }, w: 820, h: 520, on: 'paper' },
  paper({ at: 'fill' }),
  ...sheetHead('role', '新角色预告', 820),
  closeMark(),
  panel({ x: 40, y: 118, w: 300, h: 362 }),
  figure(skinLooks[11501], 1, { x: 166, y: 446 }),
  text('', '五行者·云汐', { style: 'dialog', x: 376, y: 122 }),
  txtDate2,
  date('dateCom1', { x: 376, y: 292 }, '，她会随潮水来到小镇。'),
  date('dateCom2', { x: 376, y: 332 }, '之前，先看看她的本领。'),
  check('btnNoShow', '今日不再提示', { x: 376, y: 416 }),
  button('btnSkill', '技能演示', { style: 'primary', x: 590, y: 416, w: 190 }),
)

// The pivot is the middle of the 820 by 520 sheet, so the window is scaled about its centre and
// not from a corner.
uiPackage('Trailer', { MainUI: bare(820, 520, { pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out') } }, ui) })
