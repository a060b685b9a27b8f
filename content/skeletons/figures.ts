/** Players and ghosts. Skins are named as the tables name them: "skin" and the skin's id. */
import { skinLooks } from '#content/skinLooks'
import type { Camp, Look } from '#content/ui/kit/figures'
import { drawPart, figureParts } from '#content/ui/kit/figures'
import { softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Drawn, Rig } from './rig'

type Bone = ArmatureFile['bones'][number]
type Animations = NonNullable<ArmatureFile['animations']>
type Keys = [frame: number, value: number, easing?: string][]

const FPS = 30
/** Lines and light reach beyond the measured box. */
const LINE = 3

function draw(camp: Camp, name: string, look: Look): Drawn {
  const { box, shapes } = figureParts[camp][name]
  let [left, top, right, bottom] = [box[0], box[1], box[0] + box[2], box[1] + box[3]]
  for (const [shape] of shapes) {
    const [kind, cx, cy, rx, ry] = String(shape).split(' ')
    if (kind !== 'G' || look.lit === false) continue
    const [x, y, w, h] = [cx, cy, rx, ry].map(Number)
    ;[left, top, right, bottom] = [Math.min(left, x - w), Math.min(top, y - h), Math.max(right, x + w), Math.max(bottom, y + h)]
  }
  return { box: [left - LINE, top - LINE, right - left + 2 * LINE, bottom - top + 2 * LINE], inside: drawPart(camp, name, look) }
}

/** Which bone carries each part; bones of that name stand before it. */
interface Frame {
  bones: Record<string, [parent: string, x: number, y: number]>
  carriers: Record<string, string>
}

const frames: Record<Camp, Frame> = {
  hero: {
    bones: { all: ['root', 0, 0], torso: ['all', 0, -26], headAll: ['torso', 0, -116], carry: ['torso', 32, -102] },
    carriers: {
      shadow: 'root',
      footL: 'all',
      footR: 'all',
      body: 'torso',
      armB: 'torso',
      head: 'headAll',
      face: 'headAll',
      crest: 'headAll',
      armF: 'carry',
      pole: 'carry',
      lamp: 'carry',
    },
  },
  ghost: {
    bones: { all: ['root', 0, 0] },
    carriers: { shadow: 'root' },
  },
}

function bonesOf(camp: Camp): Bone[] {
  const { bones, carriers } = frames[camp]
  const at: Record<string, readonly number[]> = { root: [0, 0] }
  const hang = (name: string, parent: string, [x, y]: readonly number[], turn = 0): Bone => {
    at[name] = [x, y]
    return [name, parent, x - at[parent][0], y - at[parent][1], turn]
  }
  return [
    ['root', null, 0, 0, 0],
    ...Object.entries(bones).map(([name, [parent, x, y]]) => hang(name, parent, [x, y])),
    ...Object.entries(figureParts[camp]).map(([name, part]) => hang(name, carriers[name] ?? 'all', part.at, part.turn)),
  ]
}

/** By frame: a value, and how the way to the next one runs. */
const keys = (frames: Record<number, number | [value: number, easing: string]>): Keys =>
  Object.entries(frames).map(([frame, value]) => [Number(frame), ...[value].flat()] as Keys[number])

/** There and back again. */
const swing = (frames: number, from: number, to: number): Keys => keys({ 0: [from, 'sineInOut'], [frames / 2]: [to, 'sineInOut'], [frames]: from })

/** The same, some frames behind. */
function behind(frames: number, from: number, to: number, late: number): Keys {
  const start = from + ((to - from) * late) / (frames / 2)
  return keys({ 0: [start, 'sineInOut'], [late]: [from, 'sineInOut'], [late + frames / 2]: [to, 'sineInOut'], [frames]: start })
}

const LIT_PARTS = ['head', 'face', 'crest', 'lamp']
/** 1: out. */
const lights = (frames: Record<number, number>) => Object.fromEntries(LIT_PARTS.map((name) => [name, { index: keys(frames) }]))

const heroIdle = { frames: 72, times: 0, bones: { headAll: { y: swing(72, 0, -3) }, lamp: { rot: swing(72, -6, 6) } } }
/** The light of a lamp that burns again. */
const flaring = keys({ 0: [0.4, 'quadOut'], 7: [1.4, 'quadOut'], 11: 1 })
const heroAnimations: Animations = {
  newAnimation: heroIdle,
  idle: heroIdle,
  walk: {
    frames: 16,
    times: 0,
    bones: {
      footL: { rot: swing(16, 26, -26) },
      footR: { rot: swing(16, -26, 26) },
      torso: { y: keys({ 0: 0, 4: -3, 8: 0, 12: -3, 16: 0 }) },
      armB: { rot: swing(16, -26, 10) },
      carry: { rot: swing(16, 4, -4) },
      lamp: { rot: behind(16, -14, 14, 3) },
    },
  },
  down: {
    frames: 12,
    times: 1,
    bones: { all: { rot: keys({ 0: [0, 'quadIn'], 12: 80 }) }, shadow: { x: keys({ 0: 0, 12: 110 }), sx: keys({ 0: 1, 12: 1.5 }) } },
    slots: lights({ 0: 1 }),
  },
  relit: {
    frames: 11,
    times: 1,
    bones: { all: { rot: keys({ 0: [80, 'quadOut'], 6: 0 }) }, halo: { sx: flaring, sy: flaring } },
    slots: { ...lights({ 0: 1, 2: 0 }), halo: { alpha: keys({ 0: 0, 5: [0.9, 'quadOut'], 11: 0 }) } },
  },
  win: {
    frames: 30,
    times: 1,
    bones: {
      armB: { rot: keys({ 0: [0, 'backOut'], 8: 92 }) },
      all: { y: keys({ 0: [0, 'quadOut'], 6: [-12, 'quadIn'], 12: [0, 'quadOut'], 18: [-12, 'quadIn'], 24: 0 }) },
    },
  },
}

const LATE = 6
const drift = (reach: number, lean = 0): Animations[string] => ({
  frames: 60,
  times: 0,
  bones: {
    all: { y: swing(60, 0, -6), rot: keys({ 0: lean }) },
    tail: { x: behind(60, -reach, reach, LATE), rot: behind(60, -3, 3, LATE) },
    sleeveB: { rot: behind(60, -4, 5, LATE) },
    sleeveF: { rot: behind(60, 5, -4, LATE) },
    talisman: { rot: swing(60, -5, 5) },
    wisp: { y: swing(60, 3, -5) },
  },
})
const ghostAnimations: Animations = {
  newAnimation: drift(1),
  idle: drift(1),
  walk: drift(6, 5),
  attack: {
    frames: 15,
    times: 1,
    bones: {
      sleeveF: { rot: keys({ 0: [0, 'quadOut'], 5: [-70, 'quadInOut'], 15: 0 }) },
      wisp: { x: keys({ 0: [0, 'quadOut'], 5: [26, 'quadInOut'], 15: 0 }) },
    },
  },
}

export function figureRig(path: string, camp: Camp, look: Look): Rig {
  const pictures: Rig['pictures'] = {}
  const slots: ArmatureFile['slots'] = []
  const bones = bonesOf(camp)
  for (const name of Object.keys(figureParts[camp])) {
    const displays = [{ image: name }]
    pictures[name] = draw(camp, name, look)
    if (camp === 'hero' && LIT_PARTS.includes(name)) {
      pictures[`${name}.out`] = draw(camp, name, { ...look, lit: false })
      displays.push({ image: `${name}.out` })
    }
    slots.push({ name, bone: name, displays })
  }
  if (camp === 'hero') {
    bones.push(['halo', 'headAll', 0, -54, 0])
    pictures.halo = { box: [-80, -80, 160, 160], inside: softDisc(0, 0, 80, 80, theme.element[look.element][0]) }
    slots.splice(1, 0, { name: 'halo', bone: 'halo', displays: [{ image: 'halo' }], alpha: 0 })
  }
  const armature = { size: [120, 270] as [number, number], bones, slots, animations: camp === 'hero' ? heroAnimations : ghostAnimations }
  return { bundle: 'db', path: `${path}/${path}`, file: { fps: FPS, armatures: { Armature: armature } }, pictures }
}

export default Object.entries(skinLooks).map(([id, { camp, look }]) => figureRig(`skin${id}`, camp, look))
