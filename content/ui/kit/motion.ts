/** Movements of a component and its children. Everything moves once, except what breathes. */
import type { TrackData } from '#platform/ui/format'
import { theme } from './theme'
import type { Anchor, Look, Motion } from './types'

export interface MotionData extends Motion {
  tracks: TrackData[]
  /** -1: without end. */
  times?: number
  labels?: Record<string, number>
}

type Keys = TrackData['keys']
const { windowIn, windowOut, breathe } = theme.motion

function length(tracks: TrackData[]): number {
  return Math.max(0, ...tracks.flatMap(({ keys }) => keys.map(([at]) => at)))
}

function motion(tracks: TrackData[], more: Partial<MotionData> = {}): MotionData {
  return { seconds: length(tracks), tracks, ...more }
}

export function fade(from: number, to: number, seconds = 0.16): Motion {
  return motion([
    {
      prop: 'alpha',
      keys: [
        [0, from],
        [seconds, to, 'linear'],
      ],
    },
  ])
}

/** Windows open and close about their centre. */
export function pop(way: 'in' | 'out', target?: string): MotionData {
  const [seconds, ease] = way === 'in' ? windowIn : windowOut
  const scale: Keys =
    way === 'in'
      ? [
          [0, [0.92, 0.92]],
          [seconds, [1, 1], ease],
        ]
      : [
          [0, [1, 1]],
          [seconds, [0.97, 0.97], ease],
        ]
  const alpha: Keys =
    way === 'in'
      ? [
          [0, 0],
          [seconds, 1, 'quadOut'],
        ]
      : [
          [0, 1],
          [seconds, 0, 'linear'],
        ]
  return motion([
    { target, prop: 'scale', keys: scale },
    { target, prop: 'alpha', keys: alpha },
  ])
}

const FROM: Partial<Record<Anchor, [number, number]>> = { left: [-1, 0], right: [1, 0], top: [0, -1], bottom: [0, 1] }

/** Comes in from that side. */
export function slide(from: Anchor, seconds: number = theme.motion.screenIn[0], distance = 24): Motion {
  const [x, y] = FROM[from] ?? [0, 0]
  return motion([
    {
      prop: 'shift',
      keys: [
        [0, [x * distance, y * distance]],
        [seconds, [0, 0], 'quadOut'],
      ],
    },
    {
      prop: 'alpha',
      keys: [
        [0, 0],
        [seconds, 1, 'quadOut'],
      ],
    },
  ])
}

/** Breathes once a second. */
export function pulse(child?: string): Motion {
  return motion([
    {
      target: child,
      prop: 'scale',
      keys: [
        [0, [1, 1]],
        [0.5, [1.08, 1.08], 'sineInOut'],
        [1, [1, 1], 'sineInOut'],
      ],
    },
    {
      target: child,
      prop: 'alpha',
      keys: [
        [0, 1],
        [0.5, 0.7, 'sineInOut'],
        [1, 1, 'sineInOut'],
      ],
    },
  ])
}

/** The glow of a lamp that is alive. */
export function breathing(child: string): Motion {
  const [seconds, ease] = breathe
  return motion(
    [
      {
        target: child,
        prop: 'alpha',
        keys: [
          [0, 0.76],
          [seconds / 2, 1, ease],
          [seconds, 0.76, ease],
        ],
      },
    ],
    { times: -1 },
  )
}

type Step = Partial<Look & { scale: number; visible: boolean }>

const PROPS: Record<string, (look: Step) => [TrackData['prop'], unknown] | null> = {
  shift: ({ x, y }) => (x === undefined && y === undefined ? null : ['shift', [x ?? 0, y ?? 0]]),
  size: ({ w, h }) => (w === undefined || h === undefined ? null : ['size', [w, h]]),
  scale: ({ scale }) => (scale === undefined ? null : ['scale', [scale, scale]]),
  alpha: ({ alpha }) => (alpha === undefined ? null : ['alpha', alpha]),
  turn: ({ turn }) => (turn === undefined ? null : ['turn', turn]),
  color: ({ color }) => (color === undefined ? null : ['color', color]),
  visible: ({ visible }) => (visible === undefined ? null : ['visible', visible]),
  text: ({ text }) => (text === undefined ? null : ['text', text]),
  icon: ({ url }) => (url === undefined ? null : ['icon', url]),
}
/** These change at once; everything else glides. */
const AT_ONCE = new Set(['visible', 'text', 'icon'])

/** Child, "child/grandchild" or "" for the component itself, and its looks by second. `x` and `y` are added to its place. */
export function steps(tracks: Record<string, [at: number, look: Step][]>, labels?: Record<string, number>): Motion {
  const written = Object.entries(tracks).flatMap(([child, looks]) =>
    Object.values(PROPS).flatMap((read): TrackData[] => {
      const found = looks.map(([at, look]) => [at, read(look)] as const).filter((entry) => entry[1] !== null)
      if (found.length === 0) return []
      const prop = found[0][1]?.[0] as TrackData['prop']
      const ease = AT_ONCE.has(prop) ? undefined : 'quadOut'
      return [{ target: child || undefined, prop, keys: found.map(([at, value], i) => (i > 0 && ease ? [at, value?.[1], ease] : [at, value?.[1]])) }]
    }),
  )
  return motion(written, { labels })
}

/** Without end when it starts by itself. */
export function loop(once: Motion): Motion {
  return { ...once, times: -1 } as MotionData
}

/** A veil comes and goes. */
export function dimmed(way: 'in' | 'out'): Motion {
  return way === 'in' ? fade(0, 1) : fade(1, 0)
}
