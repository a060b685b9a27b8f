/** The tutorial's opening story for browsers that can't show its film: the town, three lanterns, and a ghost after them. */

import { BundleDefine } from '#common/define/Enums'
import { skinLooks } from '#content/skinLooks'
import { drawFigure } from '#content/ui/kit/figures'
import { drawTown } from '#content/ui/kit/scenery'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Drawn, Rig } from './rig'
import { FPS } from './rig'

const FRAMES = 6 * FPS
const WALKERS = [10101, 10201, 10401]

/** One picture, which moves from side to side. The origin is the middle of the screen. */
function layer(name: string, picture: Drawn, from: number, to: number, bob = 0): Rig {
  const x: [number, number][] = [
    [0, from],
    [FRAMES, to],
  ]
  const y = Array.from({ length: 19 }, (_, i): [number, number] => [(i * FRAMES) / 18, (i % 2) * bob])
  const armature: ArmatureFile = {
    bones: [[name, null, 0, 0, 0]],
    slots: [{ name, bone: name, displays: [{ image: name }] }],
    animations: { newAnimation: { frames: FRAMES, times: 1, bones: { [name]: { x, y } } } },
  }
  return { bundle: BundleDefine.GUIDE, path: `video/${name}`, file: { fps: FPS, armatures: { Armature: armature } }, pictures: { [name]: picture } }
}

const onStreet = (x: number, figure: string) => `<g transform="translate(${x} 280)">${figure}</g>`
const town = `<g transform="translate(-640 -360)">${drawTown({ seed: 3, pool: [640, 650, 420] })}</g>`

export default [
  // As wide as the widest phone.
  layer('video3', { box: [-800, -360, 1600, 720], inside: town }, 0, 0),
  layer('video2', { box: [-100, -20, 800, 320], inside: WALKERS.map((skin, i) => onStreet(250 * i, drawFigure(skinLooks[skin]))).join('') }, -700, 700, -6),
  layer('video1', { box: [-100, -20, 300, 320], inside: onStreet(0, drawFigure(skinLooks[30101])) }, -1200, 400, -12),
]
