/** Players and ghosts. Skins are named as the tables name them: "skin" and the skin's id. */
import { skinLooks } from '#content/skinLooks'
import type { Camp, Look } from '#content/ui/kit/figures'
import { drawPart, figureParts } from '#content/ui/kit/figures'
import { softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ArmatureFile } from '#platform/skeleton/data'
import { actions, LIT_PARTS } from './actions'
import { GHOST_BOY } from './critters'
import type { Drawn, Rig } from './rig'
import { FPS } from './rig'

type Bone = ArmatureFile['bones'][number]

/** Added around the measured boxes, because lines and light reach beyond them. */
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

/** `bones` have no picture themselves. `carriers` names the bone on which a part hangs; without an entry it is "all". */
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

function figureRig(path: string, camp: Camp, look: Look): Rig {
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
  const armature = { size: [120, 270] as [number, number], bones, slots, animations: actions[camp] }
  return { bundle: 'db', path: `${path}/${path}`, file: { fps: FPS, armatures: { Armature: armature } }, pictures }
}

/** Figures that an offering at the altar can call up. */
const atTheAltar = [figureRig('wangPo', 'hero', { element: 'earth', robe: '#5A5560' }), figureRig('ghostBoy', 'ghost', GHOST_BOY)]

/** The two skins that the testers choose from. */
const launchFigures = [figureRig('neice', 'hero', { element: 'fire', robe: '#2B2F4A' }), figureRig('neice2', 'hero', { element: 'water', robe: '#2B2F4A' })]

/** Figures for the gym's cards of single trainings. */
const inGym = (path: string, camp: Camp, look: Look): Rig => ({ ...figureRig(path, camp, look), bundle: 'gymEffect', path })
const trainees = [inGym('HumanTrainingEnter', 'hero', { element: 'fire' }), inGym('GhostTrainingEnter', 'ghost', { element: 'water' })]

export default [...Object.entries(skinLooks).map(([id, { camp, look }]) => figureRig(`skin${id}`, camp, look)), ...atTheAltar, ...launchFigures, ...trainees]
