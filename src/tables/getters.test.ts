/*
 * Checks the getters of `settingsOf` through two small classes that carry a `misc` record. `Row`
 * covers defaults, a key that differs from the property's name and the rules that ask whether a
 * key is there. `Picky` reads the one key `v` by four rules, so that a table of values shows where
 * they part.
 */
import { expect, test } from 'vitest'
import { settingsOf } from '#tables/getters'

const misc = settingsOf('misc')

class Row {
  @misc.value(7) readonly delay!: number
  @misc.value(undefined, 'sound_id') readonly sound!: number | undefined
  @misc.flag(true) readonly showIcon!: boolean
  @misc.isPresent() readonly isQuiet!: boolean
  @misc.isAbsent() readonly showSettlement!: boolean

  constructor(readonly misc?: object | null) {}
}

test('settings of a row have a default and follow the rule of their getter', () => {
  const read = ({ delay, sound, showIcon, isQuiet, showSettlement }: Row) => [delay, sound, showIcon, isQuiet, showSettlement]
  const defaults = [7, undefined, true, false, true]
  for (const empty of [undefined, null, {}]) expect(read(new Row(empty))).toEqual(defaults)
  expect(read(new Row({ delay: 0, sound_id: 3, showIcon: 0, isQuiet: 0, showSettlement: 1 }))).toEqual([0, 3, false, true, false])
})

class Picky {
  @misc.filled(1, 'v') readonly filled!: number
  @misc.number(-1, 'v') readonly number!: number
  @misc.isOne(true, 'v') readonly isOne!: boolean
  @misc.isNotZero('v') readonly isNotZero!: boolean

  constructor(readonly misc: object | null) {}
}

// 0 tells the rules apart: `filled` falls back to its default 1, `number` keeps the 0, and both
// questions answer false.
test.each([
  [null, [1, -1, true, true]],
  [{ v: 0 }, [1, 0, false, false]],
  [{ v: 1 }, [1, 1, true, true]],
  [{ v: 2 }, [2, 2, false, true]],
  [{ v: 'far' }, ['far', -1, false, true]],
])('rules that look at the value: %j', (settings, expected) => {
  const { filled, number, isOne, isNotZero } = new Picky(settings)
  expect([filled, number, isOne, isNotZero]).toEqual(expected)
})
