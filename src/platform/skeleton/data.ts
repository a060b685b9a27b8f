/**
 * The data of a skeleton file, prepared for playing: positions in design units with y down, angles in radians, times in
 * seconds, and indices instead of names. All armatures share them, so they are never changed.
 */
import type { EasingFn } from '#platform/engine/easing'
import { easingOf } from '#platform/engine/easing'

/** Frame, value, and easing to the next key. */
type KeyRow = [frame: number, value: number, easing?: string]

export interface SkeletonFile {
  fps: number
  armatures: Record<string, ArmatureFile>
}

/** How a figure is shown as a role of a battle, if it was drawn standing, and looking to the right. Other skeletons are turned as the role turns. */
export interface Upright {
  /** The height that it was drawn in, which is scaled to that of the role. */
  height: number
  /** Slots that a battle leaves out. */
  without?: readonly string[]
}

export interface ArmatureFile {
  /** The touch area, whose lower edge is at the origin. */
  size?: [width: number, height: number]
  upright?: Upright
  /** Parents first; degrees, clockwise. */
  bones: [name: string, parent: string | null, x: number, y: number, degrees: number][]
  /** In drawing order. Displays: the middle of the picture, seen from its bone. */
  slots: { name: string; bone: string; displays: { image: string; x?: number; y?: number; rot?: number }[]; index?: number; alpha?: number }[]
  animations?: Record<string, AnimationFile>
}

interface AnimationFile {
  frames: number
  /** The default number of repetitions; 0 for endless. */
  times?: number
  /** The default duration of the transition from another animation, in seconds. */
  fade?: number
  /** Added to the set-up pose; `sx` and `sy` are multiplied. */
  bones?: Record<string, Partial<Record<BoneField, KeyRow[]>>>
  slots?: Record<string, { index?: KeyRow[]; alpha?: KeyRow[] }>
}

const BONE_FIELDS = ['x', 'y', 'rot', 'sx', 'sy'] as const
export type BoneField = (typeof BONE_FIELDS)[number]

export interface Track {
  /** The index in an `AnimationState`'s `engCursors`. */
  readonly cursor: number
  readonly times: readonly number[]
  readonly values: readonly number[]
  readonly easings: readonly EasingFn[]
}

export type BoneTracks = Readonly<Record<BoneField, Track | null>>

export interface SlotTracks {
  readonly index: Track | null
  readonly alpha: Track | null
}

export interface AnimationData {
  readonly name: string
  readonly fps: number
  /** Length of one play. */
  readonly seconds: number
  readonly times: number
  readonly fade: number
  /** One entry for each bone and slot of the armature; null if it isn't animated. */
  readonly bones: readonly (BoneTracks | null)[]
  readonly slots: readonly (SlotTracks | null)[]
  readonly cursors: number
}

export interface BoneData {
  readonly name: string
  /** -1 for a bone without a parent. */
  readonly parent: number
  readonly x: number
  readonly y: number
  readonly rotation: number
}

export interface DisplayData {
  readonly image: string
  readonly x: number
  readonly y: number
  readonly rotation: number
}

export interface SlotData {
  readonly name: string
  readonly bone: number
  readonly displays: readonly DisplayData[]
  readonly index: number
  readonly alpha: number
}

export interface ArmatureData {
  readonly width: number
  readonly height: number
  readonly upright: Upright | undefined
  readonly bones: readonly BoneData[]
  readonly slots: readonly SlotData[]
  readonly animations: ReadonlyMap<string, AnimationData>
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

export function readSkeleton(file: SkeletonFile): Map<string, ArmatureData> {
  return new Map(Object.entries(file.armatures).map(([name, armature]) => [name, readArmature(armature, file.fps)]))
}

/** Returns a function that finds a name's index. It throws for an unknown name. */
function positions(names: readonly string[], what: string): (name: string) => number {
  const at = new Map(names.map((name, i) => [name, i]))
  return (name) => {
    const found = at.get(name)
    if (found === undefined) throw new Error(`there is no ${what} "${name}"`)
    return found
  }
}

function readArmature(file: ArmatureFile, fps: number): ArmatureData {
  const boneAt = positions(
    file.bones.map(([name]) => name),
    'bone',
  )
  const bones = file.bones.map(([name, parentName, x, y, degrees], i) => {
    const parent = parentName === null ? -1 : boneAt(parentName)
    if (parent >= i) throw new Error(`bone "${name}" stands before its parent "${parentName}"`)
    return { name, parent, x, y, rotation: radians(degrees) }
  })
  const slots = file.slots.map(({ name, bone, displays, index = 0, alpha = 1 }) => ({
    name,
    bone: boneAt(bone),
    displays: displays.map(({ image, x = 0, y = 0, rot = 0 }) => ({ image, x, y, rotation: radians(rot) })),
    index,
    alpha,
  }))
  const animations = Object.entries(file.animations ?? {}).map(([name, animation]) => [name, readAnimation(name, animation, fps, bones, slots)] as const)
  const [width, height] = file.size ?? [0, 0]
  return { width, height, upright: file.upright, bones, slots, animations: new Map(animations) }
}

function readAnimation(name: string, file: AnimationFile, fps: number, bones: readonly BoneData[], slots: readonly SlotData[]): AnimationData {
  let cursors = 0
  const track = (rows: KeyRow[] | undefined, scale = 1): Track | null => {
    if (!rows || rows.length === 0) return null
    return {
      cursor: cursors++,
      times: rows.map(([frame]) => frame / fps),
      values: rows.map(([, value]) => value * scale),
      easings: rows.map(([, , easing]) => easingOf(easing)),
    }
  }
  const boneTracks = byPosition(file.bones, bones, 'bone', ({ x, y, rot, sx, sy }) => ({
    x: track(x),
    y: track(y),
    rot: track(rot, radians(1)),
    sx: track(sx),
    sy: track(sy),
  }))
  const slotTracks = byPosition(file.slots, slots, 'slot', ({ index, alpha }) => ({ index: track(index), alpha: track(alpha) }))
  return { name, fps, seconds: file.frames / fps, times: file.times ?? 0, fade: file.fade ?? 0, bones: boneTracks, slots: slotTracks, cursors }
}

/** Turns entries by name into a list with the same order as the bones or slots. */
function byPosition<F, T>(files: Record<string, F> = {}, all: readonly { name: string }[], what: string, read: (file: F) => T): (T | null)[] {
  const at = positions(
    all.map((one) => one.name),
    what,
  )
  const list: (T | null)[] = all.map(() => null)
  for (const [name, file] of Object.entries(files)) list[at(name)] = read(file)
  return list
}

/** The last key at or before `time`. The search begins at the key found before, because time mostly moves on. */
function keyAt(track: Track, time: number, cursors: Uint16Array): number {
  const { times, cursor } = track
  let at = cursors[cursor]
  if (times[at] > time) at = 0
  while (at + 1 < times.length && times[at + 1] <= time) at++
  cursors[cursor] = at
  return at
}

/** Interpolates between two keys. */
export function valueAt(track: Track, time: number, cursors: Uint16Array): number {
  const at = keyAt(track, time, cursors)
  const { times, values } = track
  if (at + 1 === times.length || time <= times[at]) return values[at]
  const t = (time - times[at]) / (times[at + 1] - times[at])
  return values[at] + (values[at + 1] - values[at]) * track.easings[at](t)
}

/** The value of the last key, without interpolation. */
export function stepAt(track: Track, time: number, cursors: Uint16Array): number {
  return track.values[keyAt(track, time, cursors)]
}
