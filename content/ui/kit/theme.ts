/** Colours, type, spacing and motion of every screen. A lit lantern is a living player: light shows what matters. */
export const theme = {
  night: ['#060A16', '#0A1024', '#131A36', '#202B55', '#33417A', '#42507D'], // 0 outlines, 1 wells, 2 and 3 panels, 4 controls, 5 thin lines
  paper: ['#FFF9EA', '#FBF0D8', '#F0DFBB', '#DCC596'],
  ink: ['#2B1C12', '#6B533C', '#7A6244'],
  inkOnLamp: '#4A220A', // words and signs on amber: the main button, and tags that tell a time
  brass: ['#F8E2AE', '#DDB670', '#AB7F42', '#6B4A22'],
  lamp: ['#FFE6A8', '#FFCB62', '#F2953B'],
  seal: ['#E2553D', '#B9382A'],
  words: { main: '#FBF0D8', dim: '#98A4C8', off: '#7782A8', accent: '#FFCB62', danger: '#FFB59E', good: '#7FD79A' }, // on night
  wordsOnPaper: { main: '#2B1C12', dim: '#6B533C', off: '#7A6244', accent: '#B9382A', danger: '#B9382A', good: '#25694A' },
  // light, main, deep. Same hues as the game's own element words: yellow, green, blue, red, purple
  element: {
    metal: ['#FFF3B8', '#F4D35E', '#8A6A1C'],
    wood: ['#D4F8CC', '#62C97F', '#1F6B49'],
    water: ['#C9F0FF', '#4FB3EA', '#1D5A94'],
    fire: ['#FFD7A0', '#F2623F', '#8E2718'],
    earth: ['#ECDAFF', '#B583EE', '#553087'],
  },
  quality: ['', '#B9B4A6', '#6DBB6A', '#4E9DE6', '#A97BEA', '#F5A234'], // 1 white to 5 orange; frames and cell floors only
  grade: ['#7782A8', '#C08A58', '#C9D4F0', '#F4D35E', '#62C97F', '#4FB3EA', '#B583EE', '#F2623F'], // by `bigID`: 0 isn't used, then bronze, silver, gold, jade, glass, amethyst, flame
  freeGrade: ['#7782A8', '#7FA0E8', '#C08A58', '#C9D4F0', '#F4D35E', '#62C97F', '#B583EE', '#F2623F'], // the same for the free mode: cloud, bronze, silver, gold, jade, pearl, flame
  camp: { human: '#FFCB62', ghost: '#A9BDF2' },
  state: { down: '#E2553D', out: '#6E7594', online: '#62B77B', barred: '#56628D' },
  currency: {
    money: ['#FFE7A6', '#D9952F'],
    smoney: ['#D2FBE0', '#3FA877'],
    emoney: ['#DDF0FF', '#5B8DF0'],
    star: ['#FFF0B0', '#F5A234'],
    stone: ['#CFFBFF', '#3BA9C9'],
    jingcui: ['#F1DCFF', '#A05FE0'],
    rmbTicket: ['#FFD9C8', '#E2553D'],
    exp: ['#FFF0B0', '#F5A234'],
  },
  // family, weight, size, line height. Song = Noto Serif SC 900, Sans = Noto Sans SC 500 (b = bold), Brush = Ma Shan Zheng
  type: {
    display: ['Brush', 84, 100],
    title: ['Song', 36, 48],
    dialog: ['Song', 32, 44],
    heading: ['Song', 26, 36],
    number: ['Sans b', 24, 32],
    body: ['Sans', 22, 34],
    label: ['Sans b', 20, 28],
    hint: ['Sans', 18, 26],
  }, // nothing below 18
  space: [8, 12, 16, 24, 32, 40],
  radius: { tag: 8, field: 14, button: 16, panel: 18, window: 20 },
  line: { hair: 1.5, panel: 2, control: 2.5, window: 3 },
  touch: 64,
  veil: ['#050814', 0.66],
  veilReward: ['#050814', 0.88],
  // blurred pictures: blur (standard deviation), shift down, alpha; colour #02040A for shadows
  shadow: { control: [5, 4, 0.5], panel: [14, 8, 0.5], window: [16, 12, 0.65] },
  glow: { button: ['#F2953B', 14, 0.5], chosen: ['#FFCB62', 9, 0.75], window: ['#F2953B', 34, 0.34] },
  motion: {
    // seconds, easing
    windowIn: [0.22, 'backOut'],
    windowOut: [0.14, 'quadIn'], // scale 0.92 > 1 and alpha 0 > 1; scale 1 > 0.97 and alpha 1 > 0. Veil: alpha, 0.16 linear
    screenIn: [0.18, 'quadOut'],
    tab: [0.16, 'quadOut'], // alpha and 24 px from the right; new page alpha and 12 px from below
    press: [0.06, 'quadOut'],
    release: [0.16, 'backOut'], // scale 1 > 0.96 and back
    dot: [0.3, 'backOut'], // scale 0 > 1 once
  },
} as const

/** One for each activity, mode and card, which is drawn in it and in its mixtures with night and white. */
export const accents = {
  lake: '#3FA4EA',
  jade: '#35C08A',
  plum: '#EC5C96',
  violet: '#A672F2',
  ember: '#F5763A',
  gold: '#F2B632',
  teal: '#25C4D0',
  moon: '#8FA7F8',
} as const

/** `part` of the way from one colour to the other. */
export function mix(from: string, to: string, part: number): string {
  const channel = (color: string, at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  const between = [1, 3, 5].map((at) => Math.round(channel(from, at) * (1 - part) + channel(to, at) * part))
  return `#${between.map((value) => value.toString(16).padStart(2, '0')).join('')}`
}
