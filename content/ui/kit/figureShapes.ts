/** What the figures' drawings share. Places are relative to the pivot of the part that `figureParts.ts` gives. */
import type { Parts, Shape } from './figures'

export const BRASS = '#DDB670 > #6B4A22'
export const INK = '#2B1712'
/**
 * The brass band comes second and covers the upper part of the neck, from -10 to 3; the tapering
 * piece shows only below it.
 */
export const NECK: Shape[] = [
  ['M-22 -4H22L18 10H-18Z', '#6B4A22'],
  ['R -40 -10 80 13 6', BRASS],
]
/**
 * The second strip lies on the upper 4 of the 12 units as a highlight, so it must stay after the
 * band.
 */
export const CAP: Shape[] = [
  ['R -36 -118 72 12 6', BRASS],
  ['R -36 -118 72 4 2', '#F8E2AE', 0.6],
]
/**
 * The form is used twice, filled at the bottom and as a line at the top, so that the pattern
 * between them does not cover the edge. The pattern is not clipped: whatever reaches beyond the
 * form shows. To pass a pattern, the fill and the edge have to be given as well.
 */
export const edged = (form: string, fill = 'l > c', edge = 'line 3 d', ...inside: Shape[]): Shape[] => [[form, fill], ...inside, [form, edge, 0.6]]
/** Lit paper: fill, light from inside, pattern, edge. */
export const paper = (form: string, pattern: Shape[], rx = 62, ry = 50): Shape[] =>
  edged(form, 'l > c', 'line 3 d', [`G 0 -44 ${rx} ${ry}`, '#FFF2C6'], ...pattern)

/**
 * The white glints both sit 2 units to the right of their eye's middle, so they are not mirrored.
 * By default they lie at -19 and 23 with a radius of 3. That radius is rx - 4, so rx has to be
 * larger than 4.
 */
export const eyes = (x = 21, rx = 7, ry = 10): Shape[] => [
  [`O ${-x} 2 ${rx} ${ry}`, INK],
  [`O ${x} 2 ${rx} ${ry}`, INK],
  [`O ${2 - x} ${5 - ry} ${rx - 4} ${rx - 4}`, '#FFFFFF'],
  [`O ${x + 2} ${5 - ry} ${rx - 4} ${rx - 4}`, '#FFFFFF'],
]
export const cheeks = (color = '#D9566B', alpha = 0.35): Shape[] => [
  ['O -36 13 8 5', color, alpha],
  ['O 36 13 8 5', color, alpha],
]
/**
 * The colour must be a single word, as drawShape splits the fill at its blanks and takes the third
 * piece. Of a pair like BRASS only the first colour would be left.
 */
export const line = (form: string, width = 3, color = INK): Shape => [form, `line ${width} ${color}`]

/** What is carried always holds a light: its glow, its string, its warm paper. */
export const WARM = '#FFE6A8 > #F2953B'
/**
 * The string ends 16 below the pivot, so the form should begin about there. The glow lies under
 * everything and the inner light over the paper. On the lamp of a hero who is out, drawPart leaves
 * out both soft discs and greys the rest.
 */
export const lamp = (form: string, ...more: Shape[]): Shape[] => [
  ['G 0 38 74 74', '#FFCB62', 0.75],
  line('M0 0V16', 3, '#DDB670'),
  [form, WARM],
  ['G 0 40 17 17', '#FFFDF0', 0.95],
  ...more,
]
export const stick = (form: string, width = 4, color = '#8E5F33'): Shape[] => [line(form, width + 3, '#3B2413'), line(form, width, color)]

// --- three cuts of clothes; each takes its silk and what is sewn on it

export const SILK = 'd > #191B33'
/**
 * The two sides cross in the middle, and the second lies over the first.
 */
export const COLLAR: Shape[] = [
  ['M-16 -96L8 -62L2 -54L-27 -92Z', '#F0DFBB'],
  ['M16 -96L-12 -58L-5 -50L27 -92Z', '#FBF0D8'],
]
export const BELT: Shape = ['M-36 -56C-14 -48 14 -48 36 -56L38 -44C14 -35 -14 -35 -38 -44Z', 'c']
/**
 * In each cut the silk comes before what is sewn on, and hem, collar and sash come after it, so a
 * pattern may run under the trimmings. It is not cut off at the silk's outline and has to fit by
 * itself. To keep the usual silk, pass undefined first.
 */
export const cuts = {
  /** The usual body: a robe to the ankles. */
  robe: (silk = SILK, ...sewn: Shape[]): Shape[] => [
    ['M-27 -92C-12 -100 12 -100 27 -92C34 -62 42 -34 50 -4C32 8 -32 8 -50 -4C-42 -34 -34 -62 -27 -92Z', silk],
    ...sewn,
    ['M-50 -4C-32 8 32 8 50 -4L48 -12C30 -1 -30 -1 -48 -12Z', 'c'],
    ...COLLAR,
    BELT,
    ['M10 -44L20 -46L25 -16L14 -13Z', 'c'],
    ['M6 -44H14L10 -20H1Z', 'l', 0.8],
  ],
  /** A short jacket over wide trousers. */
  jacket: (silk = SILK, ...sewn: Shape[]): Shape[] => [
    ['M-38 -40L-43 -4C-36 5 -12 5 -5 -3L0 -20L5 -3C12 5 36 5 43 -4L38 -40Z', 'c > d'],
    line('M-41 -5C-34 2 -13 2 -7 -4M41 -5C34 2 13 2 7 -4', 4, 'l'),
    ['M-27 -92C-12 -100 12 -100 27 -92C33 -70 42 -46 48 -29C30 -18 -30 -18 -48 -29C-42 -46 -33 -70 -27 -92Z', silk],
    ...sewn,
    line('M-47 -29C-30 -19 30 -19 47 -29', 6, 'c'),
    ...COLLAR,
    BELT,
  ],
  /** A long dress, bound high, whose hem hides the feet but for the toes. */
  dress: (silk = SILK, ...sewn: Shape[]): Shape[] => [
    ['M-27 -92C-12 -100 12 -100 27 -92L33 -64C12 -56 -12 -56 -33 -64Z', 'l > c'],
    [
      'M-32 -68C-12 -60 12 -60 32 -68C40 -40 51 -14 58 8C50 16 40 9 29 14C18 19 10 12 0 17C-10 12 -18 19 -29 14C-40 9 -50 16 -58 8C-51 -14 -40 -40 -32 -68Z',
      silk,
    ],
    line('M-20 -58C-26 -34 -32 -10 -34 8M-7 -56C-9 -34 -11 -10 -12 10M7 -56C9 -34 11 -10 12 10M20 -58C26 -34 32 -10 34 8', 2, 'c'),
    ...sewn,
    line('M-56 6C-49 13 -40 6 -29 11C-18 16 -10 9 0 14C10 9 18 16 29 11C40 6 49 13 56 6', 5, 'c'),
    ...COLLAR,
    ['M-33 -70C-12 -62 12 -62 33 -70L35 -59C12 -51 -12 -51 -35 -59Z', 'l'],
    line('M-6 -57C-12 -44 -8 -34 -14 -22M-3 -57C2 -46 -2 -36 2 -26', 5, 'l'),
  ],
}

/** An open flower, seen from the front. */
export const flower = (petals: string): Shape[] => [
  ...[
    'M-5 -16C-41 -14 -72 -34 -84 -63C-54 -75 -18 -65 5 -36Z',
    'M-5 -36C18 -65 54 -75 84 -63C72 -34 41 -14 5 -16Z',
    'M-11 -19C-46 -37 -63 -74 -56 -109C-21 -102 7 -73 11 -33Z',
    'M-11 -33C-7 -73 21 -102 56 -109C63 -74 46 -37 11 -19Z',
    'M-14 -26C-34 -62 -27 -104 0 -130C27 -104 34 -62 14 -26Z',
  ].flatMap((petal) => edged(petal, petals)),
  ...NECK,
  ...paper('M0 -92C-12 -84 -30 -82 -48 -78C-66 -50 -60 -16 -36 -5H36C60 -16 66 -50 48 -78C30 -82 12 -84 0 -92Z', [], 56, 46),
]

// --- costumes

/** A star around a middle, from the lengths of its rays: a leaf, a spark, a snow flake. */
export function star(x: number, y: number, size: number, rays: readonly number[], turn = 0): string {
  const corners = rays.map((ray, i) => {
    // Angles are radians, counted clockwise from straight up, since y grows downward. A SPARK of
    // size 10 around 0 0 begins at 0 -10 and has its next corner, with ray 0.2, at 1.4 -1.4.
    const angle = (2 * Math.PI * i) / rays.length + turn
    return [x + size * ray * Math.sin(angle), y - size * ray * Math.cos(angle)].map((n) => n.toFixed(1)).join(' ')
  })
  return `M${corners.join('L')}Z`
}
/**
 * Twelve rays, 30 degrees apart and mirrored left and right. The seventh, 0.2, points straight
 * down and leaves room for the stalk that leaf draws there.
 */
export const MAPLE = [1, 0.5, 0.98, 0.46, 0.86, 0.4, 0.2, 0.4, 0.86, 0.46, 0.98, 0.5]
export const SPARK = [1, 0.2, 0.7, 0.2, 1, 0.2, 0.7, 0.2]
/**
 * Every second ray is a notch, which leaves six points of equal length.
 */
export const SNOW = [1, 0.28, 1, 0.28, 1, 0.28, 1, 0.28, 1, 0.28, 1, 0.28]
/**
 * The stalk starts in the middle and runs against the first ray, so it turns with the blade. With
 * r 10 and no turn it goes 11 units down. The blade is drawn over its upper end.
 */
export const leaf = (x: number, y: number, r: number, turn: number, fill: string): Shape[] => [
  line(`M${x} ${y}l${Math.round(-r * 1.1 * Math.sin(turn))} ${Math.round(r * 1.1 * Math.cos(turn))}`, r / 6, '#7E2A22'),
  [star(x, y, r, MAPLE, turn), fill],
]
/** Five round petals. */
export function blossom(x: number, y: number, r: number, petals = '#FFF4F0 > #F3A3AE', heart = '#B8385A'): Shape[] {
  const half = r / 2
  const petal = (i: number) => {
    const angle = (2 * Math.PI * i) / 5
    const [left, middle] = [x + 0.58 * r * Math.sin(angle) - half, y - 0.58 * r * Math.cos(angle)]
    // Two half circles, because a single arc cannot return to its own starting point. The path
    // starts at the petal's left edge; with r 10 around 0 0 the top petal starts at -5 -5.8 and
    // has a radius of 5.
    return `M${left.toFixed(1)} ${middle.toFixed(1)}a${half} ${half} 0 1 0 ${r} 0a${half} ${half} 0 1 0 ${-r} 0Z`
  }
  // The five petals are joined into one path, so a fill of two colours runs once over the whole
  // blossom and not anew in each petal.
  return [
    [[0, 1, 2, 3, 4].map(petal).join(''), petals],
    [`O ${x} ${y} ${r * 0.26} ${r * 0.26}`, heart],
  ]
}
/**
 * Each place is x, y and, if wanted, a size; a pair alone is drawn at 8.
 */
export const floating = (places: readonly (readonly number[])[], draw: (x: number, y: number, size: number) => Shape[]): Shape[] =>
  places.flatMap(([x, y, size = 8]) => draw(x, y, size))
/** On a hem, with the paths that lead round it. */
export const hill = (x: number, r: number, fill: string): Shape[] => [
  [`M${x - r} -3C${x - r * 0.75} ${-2 * r} ${x + r * 0.75} ${-2 * r} ${x + r} -3Z`, fill],
  line(
    `M${x - r + 6} -5C${x - r / 2} ${-1.45 * r} ${x + r / 2} ${-1.45 * r} ${x + r - 6} -5M${x - r + 12} -6C${x - 4} ${-r} ${x + 4} ${-r} ${x + r - 12} -6`,
    2,
    '#F6DDB0',
  ),
]
/** Wide sleeves that fall from the hand. */
export const sleeves = (silk: string, hem = 'c'): Parts => ({
  armB: [['M-10 -6C-2 -12 10 -10 12 0L13 48C0 60 -26 62 -35 46Z', silk], line('M-35 46C-26 62 0 60 13 48', 6, hem), ['O -9 52 8 8', '#F2D9B8']],
  armF: [['M10 -6C2 -12 -10 -10 -12 0L-35 40C-30 60 0 58 19 43Z', silk], line('M-35 40C-30 60 0 58 19 43', 6, hem), ['O 6 51 9 9', '#F2D9B8']],
})
/**
 * Only the outline, mirrored around x 0 and 180 wide; the fill is up to whoever draws it.
 */
export const EAVES = 'M-90 -74C-64 -84 -44 -98 -34 -120H34C44 -98 64 -84 90 -74C86 -66 80 -64 74 -66C30 -74 -30 -74 -74 -66C-80 -64 -86 -66 -90 -74Z'
export const GOLD = '#F6DDA0 > #B07C38'
