/*
 * Checks the two decisions of the build on small sources: which files may be left to their
 * importers because loading them runs nothing of note, and which enumeration members can be
 * replaced by their values.
 */
import { expect, it } from 'vitest'
import { enumsOf, onlyDeclares, withEnumValues } from './leanSite'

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

it('writes the values of enumerations where they are used, and only theirs', () => {
  // Next follows Ten and is 11. Sum is no literal, so it gets no value, and neither does Unknown,
  // which would count on from it.
  const enums = enumsOf("export enum Kind { One, Ten = 10, Next, Below = -1, Word = 'w', Sum = Ten | Next, Unknown }")
  const before = "import { Kind as K, other } from '#common/define/Enums'\nconst all = { [K.Next]: K.Word, one: other.One, type: K }\n"
  // `x.K` is not the imported K, so it stays. The brackets matter for Ten: `10.toString()` would
  // not parse.
  const after = 'f(K.Below, K.Sum, K.Unknown, K.Ten.toString(), x.K.One)\n'
  expect(withEnumValues(before + after, enums)).toBe(
    before.replace('K.Next', '(11)').replace('K.Word', '("w")') + after.replace('K.Below', '(-1)').replace('K.Ten', '(10)'),
  )
  // The name matches, but only imports from `#common/define/` count.
  expect(withEnumValues("import { Kind } from '#models/Kind'\nf(Kind.One)", enums)).toContain('Kind.One')
})
