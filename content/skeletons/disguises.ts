/** What a hider turns into: at rest it can't be told from the real thing, on the move it hops. */
import { clutter, FOOT, SIDE } from './clutter'
import { lampParts } from './elements'
import { endless, keys, swing } from './keys'
import type { Part } from './rig'
import { assemble, inDb, within } from './rig'

/** The height in their rows, so that they are shown in the size of the real things. */
const upright = { height: 114 }

const standing = (drawing: string): Part[] => [{ name: 'thing', look: within(SIDE / 2, SIDE - FOOT, FOOT, drawing) }]

/** By skin id. */
const disguiseParts: Record<number, Part[]> = {
  11911: standing(clutter.crate),
  11912: standing(clutter.jar),
  11913: standing(clutter.bush),
  11914: lampParts,
}

const animations = {
  idle: endless(30),
  walk: endless(10, { all: { y: keys({ 0: [0, 'quadOut'], 5: [-11, 'quadIn'], 10: 0 }), rot: swing(10, -4, 5) } }),
}

export default Object.entries(disguiseParts).map(([id, parts]) => {
  const rig = assemble(`skin${id}`, [{ name: 'all' }, ...parts.map((part) => ({ on: 'all', ...part }))], animations)
  rig.file.armatures.Armature.upright = upright
  return inDb(rig)
})
