/*
 * Renders the steady clips with `wav` and checks the place where the last sample meets the first.
 */
import { expect, it } from 'vitest'
import { clips } from './content'
import { wav } from './wav'

const steady = [...clips].filter(([, sound]) => sound.isSteady)

it.each(steady)('%s loops without a gap or a jump', (_, sound) => {
  const file = Buffer.from(wav(sound))
  const values = Array.from({ length: (file.length - 44) / 2 }, (_, i) => file.readInt16LE(44 + 2 * i))
  const loudness = (part: number[]) => Math.max(...part.map(Math.abs))
  // For the first value `at(-1)` takes the last one, so `steps[0]` is the jump at the seam.
  const steps = values.map((value, i) => Math.abs(value - values.at(i - 1)!))
  expect(loudness(values.slice(-100))).toBeGreaterThan(0.3 * loudness(values.slice(5000, 10_000)))
  expect(steps[0]).toBeLessThanOrEqual(loudness(steps.slice(1)))
})
