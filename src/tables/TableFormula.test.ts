/*
 * Compiles cells and compares what they compute, then makes sure that bad cells give null and one
 * console line each. Cells come as lists or through `LuaObjUtil.parse`, which drops blanks and
 * splits at commas.
 */
import { expect, test, vi } from 'vitest'
import { LuaObjUtil } from '#tables/LuaObjUtil'
import { TableFormula } from '#tables/TableFormula'

// `2+3*-a%4` with a = 3 gives 3 * -3 = -9, then -9 % 4 = -1, then 2 - 1 = 1. Parsing turns `return
// returnRate*2` into `returnreturnRate*2`, so the prefix is cut there but kept where the body
// already begins with the name.
test('formulas follow the usual order and take their values by name', () => {
  const cases: [cell: unknown, values: number[], result: number][] = [
    [['t', 'return Math.ceil(t/600)*10'], [601], 20],
    [['t', 't*2 + 1;'], [4], 9],
    [LuaObjUtil.parse('{t,return Math.ceil(t/600)*10}'), [600], 10],
    [LuaObjUtil.parse('{a,b,return Math.max(a, b, 3) - 1}'), [1, 9], 8],
    [LuaObjUtil.parse('{a,Math.min(a, 3)}'), [9], 3],
    [LuaObjUtil.parse('{returnRate,return returnRate*2}'), [4], 8],
    [['returnRate', 'returnRate*2'], [4], 8],
    [LuaObjUtil.parse('{a,7}'), [1], 7],
    [['a', 'b', '10 - a - b'], [3, 2], 5],
    [['a', '2+3*-a%4'], [3], 1],
    [['a', '-(a - .5) * 1e2'], [1], -50],
    [['a', 'a >= 3'], [3], 1],
    [['a', '(a > 3) + (a == 3) * 5'], [3], 5],
    [['a', '1 < 2 == a'], [1], 1],
    [['a', 'b', 'a + b'], [1], Number.NaN],
    ['return 1 != 1', [], 0],
  ]
  for (const [cell, values, result] of cases) expect([cell, TableFormula.compile(cell)?.call(...values)]).toEqual([cell, result])
})

test('anything else is refused and reported', () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const refused: unknown[] = [
    undefined,
    null,
    '',
    [],
    ['t', 't +'],
    ['t', 'u'],
    ['t', '(t'],
    ['t', 't t'],
    ['t', 't constructor t'],
    ['t', 'alert(t)'],
    ['t', 'Math.constructor(t)'],
    ['t', 't ? 1 : 2'],
    ['t', 'Math.min(t)'],
    ['1t', '1'],
    ['t', '('.repeat(60_000)],
  ]
  // The 60000 brackets exhaust the stack inside the parser; that error is caught like a syntax
  // error.
  for (const cell of refused) expect([cell, TableFormula.compile(cell)]).toEqual([cell, null])
  expect(told).toHaveBeenCalledTimes(refused.length)
})
