import { icon } from './pictures'
import type { Box } from './types'
import { text } from './words'

export type Rule = [sign: string, heading: string, words: string]

export const RULE_HEIGHT = 88

/** Below the title of a sheet of paper that is `w` wide. */
export function ruleLines(rules: readonly Rule[], w: number): Box[] {
  return rules.flatMap(([sign, heading, words], i) => {
    const y = 118 + i * RULE_HEIGHT
    return [
      icon(sign, 52, '#AB7F42', { x: 52, y: y + 8 }),
      text('', heading, { style: 'heading', size: 24, x: 128, y }),
      text('', words, { color: 'dim', x: 128, y: y + 34, w: w - 172 }),
    ]
  })
}
