/** Decorations that move about a player's card, around its middle. */
import { disc, softDisc } from '#content/ui/kit/svg'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Drawn, Rig } from './rig'
import { FPS } from './rig'

const FRAMES = 120
const SPOTS = [
  [-70, -150],
  [62, -110],
  [-52, -20],
  [74, 30],
  [-68, 110],
  [40, 160],
]

/** A course around a circle; each spot is a sixth of a turn behind the one before. */
const wave = (i: number, middle: number, reach: number, phase = 0) =>
  Array.from({ length: 13 }, (_, key): [number, number] => [
    (key * FRAMES) / 12,
    middle + reach * Math.sin(2 * Math.PI * (key / 12 + i / SPOTS.length + phase)),
  ])

const names = SPOTS.map((_, i) => `firefly${i}`)
const each = <Tracks>(tracks: (i: number) => Tracks) => Object.fromEntries(names.map((name, i) => [name, tracks(i)]))

/** Lights of these colours in turn. */
function flight(path: string, ...glows: string[]): Rig {
  const Armature: ArmatureFile = {
    bones: SPOTS.map(([x, y], i) => [names[i], null, x, y, 0]),
    slots: names.map((name, i) => ({ name, bone: name, displays: [{ image: `light${i % glows.length}` }] })),
    animations: {
      newAnimation: {
        frames: FRAMES,
        times: 0,
        bones: each((i) => ({ x: wave(i, 0, 12), y: wave(i, 0, 20, 0.25) })),
        slots: each((i) => ({ alpha: wave(i, 0.65, 0.35) })),
      },
    },
  }
  const light = (glow: string): Drawn => ({ box: [-16, -16, 32, 32], inside: softDisc(0, 0, 16, 16, glow) + disc(0, 0, 3, '#FFFFFF') })
  const pictures = Object.fromEntries(glows.map((glow, i) => [`light${i}`, light(glow)]))
  return { bundle: 'frameUi', path, file: { fps: FPS, armatures: { Armature } }, pictures }
}

/** The second has the colours of blossoms, leaves in summer and in autumn, and snow. */
export default [flight('flow/fireflies', '#E9FF9A'), flight('flow/seasons', '#FF9CC8', '#7CE07A', '#FFB04A', '#9CD8FF')]
