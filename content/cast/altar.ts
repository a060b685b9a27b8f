/** Two whom an offering at the altar can call up. */

import { BRASS, cheeks, cuts, edged, INK, lamp, line, NECK, paper } from '#content/ui/kit/figureShapes'
import type { Look } from '#content/ui/kit/figures'
import { MOONLIGHT } from './ghosts'

/**
 * The key type names exactly these two, so another figure has to be added there as well. The old
 * woman spells out her body, head, face, crest and lamp, while the child gives only a face, an
 * empty talisman and a wisp, with the hat apart under "over". The child's pupils aren't mirrored:
 * both sit 2 to the right of their eye, from -23 to -21 and from 23 to 25, so that both eyes look
 * the same way. The windmill's four blades are quarter turns of one shape around 0 0, so keep that
 * point as its centre when changing them.
 */
export const altarFigures: Record<'wangPo' | 'ghostBoy', Look> = {
  // The old woman: a patched lantern with a bun, and a bowl of tea.
  wangPo: {
    camp: 'hero',
    paper: ['#F6EEE2', '#C4B7AC', '#5E5058'],
    cloth: ['#EFE6DA', '#9C8C94', '#5A4C5E'],
    parts: {
      body: cuts.dress('d > #191B33'),
      head: [
        ...NECK,
        ...paper('M-38 -104C-78 -92 -80 -24 -42 -5H42C80 -24 78 -92 38 -104C14 -110 -14 -110 -38 -104Z', [
          ['M-26 -104C-42 -78 -42 -32 -28 -6M26 -104C42 -78 42 -32 28 -6', 'line 2 d', 0.3],
          ['M32 -38L52 -44L56 -24L36 -18Z', '#B58E86', 0.8],
          line('M31 -33L27 -32M36 -20L33 -17M52 -39L57 -41M54 -27L59 -28', 2, '#7A5A5A'),
        ]),
        // Grey hair under a band.
        ['M-62 -76C-54 -108 54 -108 62 -76C40 -92 -40 -92 -62 -76Z', '#EDE8E8 > #A9A2AC'],
        line('M-60 -78C-40 -94 40 -94 60 -78', 6, '#7A4A58'),
        ['O 0 -90 6 6', BRASS],
      ],
      face: [
        line('M-29 2Q-21 -5 -13 2M13 2Q21 -5 29 2', 4, INK),
        line('M-30 10Q-21 15 -12 10M12 10Q21 15 30 10', 2, '#9A8078'),
        line('M-8 17Q0 21 8 17'),
        ...cheeks(),
      ],
      crest: [
        ['O 0 -10 22 18', '#EDE8E8 > #A9A2AC'],
        line('M-12 -14Q0 -22 12 -14M-12 -6Q0 -14 12 -6', 2, '#8E8694'),
        line('M-30 -20L28 -2', 4, '#DDB670'),
        ['O -30 -20 5 5', '#C9485B'],
      ],
      lamp: lamp(
        'M-22 36H22C22 56 12 62 0 62C-12 62 -22 56 -22 36Z',
        line('M0 2L-20 36M0 2L20 36', 2, '#DDB670'),
        line('M-8 28C-12 22 -4 20 -8 14M6 28C2 22 10 20 6 14', 2.5, '#FFF6DC'),
      ),
    },
  },
  // A child under a paper hat, with a windmill that turns by itself.
  ghostBoy: {
    camp: 'ghost',
    paper: MOONLIGHT,
    cloth: ['#D5DFF8', '#5FA88A', '#3F7A6A'],
    parts: {
      face: [
        ['O -23 6 12 14', '#171233'],
        ['O 23 6 12 14', '#171233'],
        ['O -21 8 5 6', 'c'],
        ['O 25 8 5 6', 'c'],
        ['O -25 1 3 3', '#FFFFFF'],
        ['O 21 1 3 3', '#FFFFFF'],
        line('M-9 27Q0 35 9 27', 3.5, '#171233'),
        ['M3 31L9 28L8 36Z', '#FFFFFF'],
      ],
      talisman: [],
      wisp: [
        ['G 0 0 58 58', 'c', 0.7],
        line('M0 0L-14 46', 4, '#8E9CC8'),
        ['M0 0L0 -30L16 -14ZM0 0L30 0L14 16ZM0 0L0 30L-16 14ZM0 0L-30 0L-14 -16Z', '#F4F7FF > #A9BDF2'],
        ['M0 0L16 -14L22 -22L0 -30ZM0 0L14 16L22 22L30 0ZM0 0L-16 14L-22 22L0 30ZM0 0L-14 -16L-22 -22L-30 0Z', '#5FA88A', 0.75],
        ['O 0 0 5 5', '#FFFFFF'],
      ],
    },
    over: {
      head: [
        ...edged('M-68 -102L-46 -128L0 -162L46 -128L68 -102C40 -86 -40 -86 -68 -102Z', '#FFFFFF > #B9C7EA', 'line 3 #33407A'),
        line('M0 -160L0 -92M-46 -126L0 -110L46 -126', 2, '#8FA2D6'),
      ],
    },
  },
}
