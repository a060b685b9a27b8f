import { rowsOfKits } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

const skills = inGym('skill', rowsOfKits('skill'))

/** Rows for skills that are only shown: id, and id of the skill that battles use. Screens look for the films under these ids. */
const STAND_INS = { 10031: 1041, 11011: 1041, 30022: 302_101 }

const standIns = Object.entries(STAND_INS).map(([id, original]) => ({ ...skills.find((skill) => skill.id === original), id: Number(id) }))

/** Skills with a film: id, and its name. */
const FILMS: Record<number, string> = { 1011: 'flash' }

/** An `icon` is a meaning of `ui/kit/icons.ts`. */
export default sample(
  'skill',
  [...skills, ...standIns].map((skill) => ({ ...skill, movieName: FILMS[skill.id] ?? '' })),
  withScriptLinks({
    valueDesc: (row) => row.decCD ?? [],
    skill_item_effect: (row) => row.effects ?? [],
    skill: (row) => row.nextSkillIdList ?? [],
    effect: (row) => [row.misc?.blockEffectId],
  }),
)
