/** Short ways to write the keys of animations. */
import type { ArmatureFile } from '#platform/skeleton/data'

export type Animations = NonNullable<ArmatureFile['animations']>
export type Animation = Animations[string]
export type Keys = [frame: number, value: number, easing?: string][]

type Tracks = Pick<Animation, 'bones' | 'slots'>

export const once = (frames: number, bones: Tracks['bones'] = {}, slots: Tracks['slots'] = {}): Animation => ({ frames, times: 1, bones, slots })
export const endless = (frames: number, bones: Tracks['bones'] = {}, slots: Tracks['slots'] = {}): Animation => ({ frames, times: 0, bones, slots })
/** The set-up pose, without movement. */
export const still = endless(30)

/** By frame: a value, and how the way to the next one runs. */
export const keys = (frames: Record<number, number | [value: number, easing: string]>): Keys =>
  Object.entries(frames).map(([frame, value]) => [Number(frame), ...[value].flat()] as Keys[number])

export const held = (value: number): Keys => [[0, value]]

/** From one value to another. */
export const going = (frames: number, from: number, to: number, easing = 'quadOut'): Keys => keys({ 0: [from, easing], [frames]: to })

/** Quickly out to a value, and slowly back. */
export const thrust = (peak: number, frames: number, to: number, rest = 0): Keys => keys({ 0: [rest, 'quadOut'], [peak]: [to, 'quadInOut'], [frames]: rest })

/** There and back again. */
export const swing = (frames: number, from: number, to: number): Keys => keys({ 0: [from, 'sineInOut'], [frames / 2]: [to, 'sineInOut'], [frames]: from })

/** The same, some frames behind. */
export function behind(frames: number, from: number, to: number, late: number): Keys {
  const start = from + ((to - from) * late) / (frames / 2)
  return keys({ 0: [start, 'sineInOut'], [late]: [from, 'sineInOut'], [late + frames / 2]: [to, 'sineInOut'], [frames]: start })
}

/** To and fro around 0, every `beat` frames. */
export function shaking(frames: number, beat: number, reach: number): Keys {
  const turns = Array.from({ length: Math.floor(frames / beat) - 1 }, (_, i): Keys[number] => [(i + 1) * beat, i % 2 ? -reach : reach, 'sineInOut'])
  return [[0, 0, 'sineInOut'], ...turns, [frames, 0]]
}

/** A course over 0 to 1 that repeats every `frames`, and is `ahead` (0 to 1) of its start at first. */
export function repeating(frames: number, ahead: number, course: (share: number) => number): Keys {
  return Array.from({ length: frames + 1 }, (_, frame) => [frame, Number(course((frame / frames + ahead) % 1).toFixed(2))])
}

export const sized = (scale: Keys) => ({ sx: scale, sy: scale })
