import { gathered } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

const skills = inGym('skill', gathered('skill'))

/** Skills that are only shown, because screens open their films under these ids: the id, and that of the skill that is played. */
const STAND_INS = { 10031: 1041, 11011: 1041, 30022: 2011 }

const standIns = Object.entries(STAND_INS).map(([id, original]) => ({ ...skills.find((skill) => skill.id === original), id: Number(id) }))

/** The sample's one film stands in for every skill's. */
export const SKILL_FILM = 'nightWalk'

/** An `icon` is a meaning of `ui/kit/icons.ts`. */
export default sample(
  'skill',
  [...skills, ...standIns].map((skill) => ({ ...skill, movieName: SKILL_FILM })),
  withScriptLinks({
    valueDesc: (row) => row.decCD ?? [],
    skill_item_effect: (row) => row.effects ?? [],
    skill: (row) => row.nextSkillIdList ?? [],
    effect: (row) => [row.misc?.blockEffectId],
  }),
)
