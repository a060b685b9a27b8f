/** Players and ghosts. Skins are named as the tables name them: "skin" and the skin's id. */
import { altarFigures } from '#content/cast/altar'
import { skinLooks } from '#content/skinLooks'
import { usual } from '#content/ui/kit/figureParts'
import type { Camp, Look } from '#content/ui/kit/figures'
import { drawPart } from '#content/ui/kit/figures'
import { boundsOf } from '#content/ui/kit/measure'
import { softDisc } from '#content/ui/kit/svg'
import type { ArmatureFile } from '#platform/skeleton/data'
import { actions, LIT_PARTS } from './actions'
import type { Drawn, Rig } from './rig'
import { FPS } from './rig'

const DRAWN_HEIGHT = 270
/** In a battle the shadow is an effect, which scripts can move. */
const upright = { height: DRAWN_HEIGHT, without: ['shadow'] }

type Bone = ArmatureFile['bones'][number]

function draw(look: Look, name: string, lit = true): Drawn {
  const inside = drawPart(look, name, lit)
  return { box: boundsOf(inside), inside }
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
    ...Object.entries(usual[camp]).map(([name, part]) => hang(name, carriers[name] ?? 'all', part.at, part.turn)),
  ]
}

function figureRig(path: string, look: Look): Rig {
  const { camp } = look
  const pictures: Rig['pictures'] = {}
  const slots: ArmatureFile['slots'] = []
  const bones = bonesOf(camp)
  for (const name of Object.keys(usual[camp])) {
    const displays = [{ image: name }]
    pictures[name] = draw(look, name)
    if (camp === 'hero' && LIT_PARTS.includes(name)) {
      pictures[`${name}.out`] = draw(look, name, false)
      displays.push({ image: `${name}.out` })
    }
    slots.push({ name, bone: name, displays })
  }
  if (camp === 'hero') {
    bones.push(['halo', 'headAll', 0, -54, 0])
    pictures.halo = { box: [-80, -80, 160, 160], inside: softDisc(0, 0, 80, 80, look.paper[0]) }
    slots.splice(1, 0, { name: 'halo', bone: 'halo', displays: [{ image: 'halo' }], alpha: 0 })
  }
  const armature: ArmatureFile = { size: [120, DRAWN_HEIGHT], upright, bones, slots, animations: actions[camp] }
  return { bundle: 'db', path: `${path}/${path}`, file: { fps: FPS, armatures: { Armature: armature } }, pictures, painted: true }
}

/** Figures that an offering at the altar can call up. */
const atTheAltar = Object.entries(altarFigures).map(([name, look]) => figureRig(name, look))

/** The two skins that the testers choose from. */
const launchFigures = [figureRig('neice', skinLooks[11102]), figureRig('neice2', skinLooks[10901])]

/** Figures for the gym's cards of single trainings. */
const inGym = (path: string, look: Look): Rig => ({ ...figureRig(path, look), bundle: 'gymEffect', path })
const trainees = [inGym('HumanTrainingEnter', skinLooks[10101]), inGym('GhostTrainingEnter', skinLooks[30101])]

export default [...Object.entries(skinLooks).map(([id, look]) => figureRig(`skin${id}`, look)), ...atTheAltar, ...launchFigures, ...trainees]
