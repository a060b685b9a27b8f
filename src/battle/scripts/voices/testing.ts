/*
 * Supplies sample params for the voice scripts by name, and notes for the conversations that a
 * line may outlast its script.
 */
import type { ScriptCases } from '#battle/scripts/testing'

const step = { time: [0, 1], soundList: [5010], soundId: 5010, descList: ['小心'], descStr: '这里', itemList: [801], distance: 100 }
const talk = { step1: step, step2: step, step3: step, step4: step, stepfloor: step }
const leaves = 'a line plays on after its script'

const named = (first: number, count: number) => Array.from({ length: count }, (_, i) => `Voice_${first + i}`)

/**
 * `Voice_1007` reads its param as a single step, so it gets `step` without the record.
 */
export const cases: ScriptCases = Object.fromEntries([
  ...named(1001, 9).map((name) => [name, { param: name === 'Voice_1007' ? step : talk, leaves }]),
  ...[...named(2001, 7), ...named(3001, 8)].map((name) => [name, { param: step }]),
])
