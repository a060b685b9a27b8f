import { expect, it } from 'vitest'
import { onlyDeclares } from './leanSite'

it.each([
  [
    "import { A } from 'a'\nconst SIZE = 3\nexport enum Kind { One }\nexport class B extends A { static all = new Map(); one = make() }\nexport function f() { g() }",
    true,
  ],
  ["export class Row {}\nbindToCommUi(Row, 'Row')", false],
  ['export class Mgr {}\nabove.Mgr = Mgr', false],
  ["export class Row { static { enter('Row', Row) } }", false],
  ['export class Handler extends Base { static readonly instance = new Handler() }', false],
  ['export const parts = { one: new Entered() }', false],
  ['@entered export class Row {}', false],
  ['export const task = atStartUp(run)', false],
  ["import '#widgets/other'", false],
])('tells a file that may enter itself from one that only declares: %s', (source, expected) => {
  expect(onlyDeclares(source)).toBe(expected)
})
