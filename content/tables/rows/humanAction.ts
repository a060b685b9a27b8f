/*
 * Assigns animations to the situations of the humans' figures, with one full set and a small one
 * for disguises.
 */
import { sample } from '../sample'

/**
 * Start, loop and end of one movement, used for rescuing as well as for opening coffers.
 */
const kneeling = { startActionId: 9, loopActionId: 8, endActionId: 10 }

/**
 * The link also looks into nested cells: `rescueData` yields 9, 8 and 10. A number that isn't an
 * id of `roleAction` must therefore stay out of these rows, even inside an object.
 */
export default sample(
  'humanAction',
  [
    {
      id: 1,
      standAni: 1,
      moveAni: 2,
      runAni: 3,
      injuredStandAni: 4,
      injuredClimbAni: 5,
      dieAni: 6,
      escapeDieAni: 6,
      norHitAni: 7,
      openBoxAni: 8,
      dismantleEffectAni: 8,
      appearAni: 11,
      rescueData: kneeling,
      openCofferData: kneeling,
    },
    // A disguise has only two animations: resting and hopping.
    { id: 2, standAni: 1, moveAni: 2, runAni: 2, injuredStandAni: 1, injuredClimbAni: 2 },
  ],
  { roleAction: ({ id: _id, ...actions }) => Object.values(actions).flatMap((cell) => (typeof cell === 'number' ? cell : Object.values<number>(cell))) },
)
