/*
 * Checks that characters are gathered across units without repeats, separately for body and title.
 */
import { expect, it } from 'vitest'
import type { Unit } from './kinds'
import { wordsIn } from './words'

it('gives each character of the wanted bundles once', () => {
  const unit = (bundle: string, body: string, title?: string): Unit => ({ name: '', bundle, inputs: 0, words: { body, title }, make: () => ({ assets: [] }) })
  const units = [unit('town', '灯下灯', '图'), unit('town', '钥'), unit('lake', '图')]
  // Sorted by character code, so the order of the units doesn't matter.
  expect(wordsIn(units)).toEqual({ body: '下图灯钥', title: '图' })
  // A unit without a title adds nothing, which leaves an empty string.
  expect(wordsIn(units, ['lake'])).toEqual({ body: '图', title: '' })
})
