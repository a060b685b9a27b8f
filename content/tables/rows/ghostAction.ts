/*
 * Assigns an animation to each situation of the ghost. Situations may share one: a hit and a miss
 * both use 24.
 */
import { sample } from '../sample'

/**
 * The link takes all cells but `id` as ids of `roleAction`, so a cell with any other meaning has
 * to be left out there too.
 */
export default sample(
  'ghostAction',
  [
    {
      id: 1,
      standAniId: 21,
      moveAniId: 22,
      runStatusAnid: 23,
      attackHitAniId: 24,
      attackNoHitAniId: 24,
      attackShieldAniId: 25,
      hitId: 25,
      hitPhotographAniId: 25,
      killAniId: 26,
      appearAni: 29,
    },
  ],
  { roleAction: ({ id: _id, ...actions }) => Object.values(actions) },
)
