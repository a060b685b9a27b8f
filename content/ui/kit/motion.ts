/** Movements of a component and its children. */
import type { TrackData } from '#platform/ui/format'
import { theme } from './theme'
import type { Anchor, Look, Motion } from './types'

export interface MotionData extends Motion {
  tracks: TrackData[]
  /** -1: without end. */
  times?: number
  labels?: Record<string, number>
}

/** `ease` leads to this step. */
export type Step = Partial<Look & { scale: number; visible: boolean; ease: string }>
/** Looks by second. */
export type Steps = [at: number, look: Step][]

const pair = (a?: number, b?: number) => (a === undefined && b === undefined ? undefined : [a ?? 0, b ?? 0])

/** The value of a step for each kind of track. */
const VALUE_OF: Partial<Record<TrackData['prop'], (step: Step) => unknown>> = {
  shift: ({ x, y }) => pair(x, y),
  size: ({ w, h }) => pair(w, h),
  scale: ({ scale }) => pair(scale, scale),
  alpha: ({ alpha }) => alpha,
  turn: ({ turn }) => turn,
  color: ({ color }) => color,
  visible: ({ visible }) => visible,
  text: ({ text }) => text,
  icon: ({ url }) => url,
}
/** Properties that change at once; all others change smoothly. */
const AT_ONCE = new Set(['visible', 'text', 'icon'])

/** Child, "child/grandchild" or "" for the component itself, and its looks by second. `x` and `y` are added to its place. */
export function steps(looks: Record<string, Steps>, labels?: Record<string, number>): Motion {
  const tracks: TrackData[] = []
  for (const [child, moments] of Object.entries(looks)) {
    for (const [prop, read] of Object.entries(VALUE_OF) as [TrackData['prop'], (step: Step) => unknown][]) {
      const found = moments.filter(([, look]) => read(look) !== undefined)
      if (found.length === 0) continue
      const keys = found.map(([at, look], i): TrackData['keys'][number] =>
        i === 0 || AT_ONCE.has(prop) ? [at, read(look)] : [at, read(look), look.ease ?? 'quadOut'],
      )
      tracks.push({ target: child || undefined, prop, keys })
    }
  }
  const seconds = Math.max(0, ...Object.values(looks).flatMap((moments) => moments.map(([at]) => at)))
  return { seconds, tracks, labels } as MotionData
}

/** Without end when it starts by itself. */
export function loop(once: Motion): Motion {
  return { ...once, times: -1 } as MotionData
}

export function fade(from: number, to: number, seconds = 0.16): Motion {
  const looks: Steps = [
    [0, { alpha: from }],
    [seconds, { alpha: to, ease: 'linear' }],
  ]
  return steps({ '': looks })
}

/** Windows open and close about their centre. */
export function pop(way: 'in' | 'out', child = ''): Motion {
  const [[seconds, ease], from, to] =
    way === 'in'
      ? [theme.motion.windowIn, { scale: 0.92, alpha: 0 }, { scale: 1, alpha: 1 }]
      : [theme.motion.windowOut, { scale: 1, alpha: 1 }, { scale: 0.97, alpha: 0 }]
  const looks: Steps = [
    [0, from],
    [seconds, { ...to, ease }],
  ]
  return steps({ [child]: looks })
}

const FROM: Partial<Record<Anchor, [number, number]>> = { left: [-1, 0], right: [1, 0], top: [0, -1], bottom: [0, 1] }

/** Moves in from that side. */
export function slide(from: Anchor, seconds: number = theme.motion.screenIn[0], distance = 24): Motion {
  const [x, y] = FROM[from] ?? [0, 0]
  const looks: Steps = [
    [0, { x: x * distance, y: y * distance, alpha: 0 }],
    [seconds, { x: 0, y: 0, alpha: 1 }],
  ]
  return steps({ '': looks })
}

/** Grows and shrinks once a second. */
export function pulse(child = ''): Motion {
  const ease = 'sineInOut'
  const looks: Steps = [
    [0, { scale: 1, alpha: 1 }],
    [0.5, { scale: 1.08, alpha: 0.7, ease }],
    [1, { scale: 1, alpha: 1, ease }],
  ]
  return steps({ [child]: looks })
}
