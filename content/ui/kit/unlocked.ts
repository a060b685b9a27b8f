/*
 * Builds a screen whose children are given from the ground up: the veil and the touch area `bg`,
 * then glow and headline, then the card with its scroll, sign and two texts, and at last the two
 * buttons. The buttons stand outside the card, so the transition `show`, which finds its target by
 * the name "card", doesn't move them.
 */
import type { Box } from './index'
import { area, brush, button, glow, icon, markButton, page, part, pop, screen, text, theme, veil } from './index'
import { scroll } from './loading'
import type { accents } from './theme'

/**
 * Sizes the part, the scroll and the widths of both texts. The heights 82, 272 and 320 inside the
 * card are fixed, so another `h` needs them changed by hand.
 */
const CARD = { w: 320, h: 400 }

/** The popup that tells of a mode that has opened. */
export function unlocked(accent: keyof typeof accents, sign: string, name: string, words: string): Box {
  const { w, h } = CARD
  return screen(
    { transitions: { show: pop('in', 'card') } },
    page(),
    veil(...theme.veilReward),
    area('bg', { at: 'fill' }),
    glow(720, { at: 'center', alpha: 0.4, touch: false }),
    brush('新玩法开启', 68, { at: 'center', y: -280, touch: false }),
    part(
      'card',
      { at: 'center', y: -16, w, h, pivot: [0.5, 0.5], touch: false },
      scroll(w, h, accent),
      icon(sign, 140, undefined, { at: 'top', y: 82 }),
      text('', name, { style: 'dialog', y: 272, w, align: 'center' }),
      text('', words, { size: 20, color: 'dim', x: 16, y: 320, w: w - 32, align: 'center' }),
    ),
    button('btnGoto', '前往', { at: 'center', y: 252, w: 240, style: 'primary' }),
    markButton('btnClose', 'close', { at: 'top-right', x: -20, y: 12 }),
  )
}
