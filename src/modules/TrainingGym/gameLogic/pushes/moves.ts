/*
 * Passes the movement pushes on to the gym's `frames`, which take the hero's id with the new
 * position or move. Clearing a move is the exception, as it also changes the hero directly.
 */
import type { PlacePush } from '#battle/define/pushes'
import type { PushHandlers } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'

const flash = ({ frames }: TrainingControler, { heroUid, pos }: PlacePush) => frames.flashPos(heroUid, pos)

export const movePushes: PushHandlers = {
  BATTLE_BRO_START_MOVE: ({ frames }, move) => frames.startMove(move.heroUid, move),
  // A stop is an update with the final position as its target and `stopFlag` set.
  BATTLE_BRO_STOP_MOVE: ({ frames }, { heroUid, pos }) => frames.updateMoveState({ heroUid, targetPos: pos, stopFlag: true }),
  BATTLE_ADJUST_POS: flash,
  BATTLE_FLASH_POS: flash,

  BATTLE_BRO_CLEAR_MOVE(gym, { heroUid, pos }) {
    const hero = gym.hero(heroUid)
    hero?.placeAt(pos)
    // Cleared, because the arrival rule could otherwise move him to the end of the old move.
    if (hero) hero.targetPos = undefined
    gym.frames.clearMoveState(heroUid)
  },
}
