import { ByteTool } from '#common/ByteTool'
import type { Answer, Answers } from '#server/answers'

export const connector: Answers = {
  /** A `code` would make the client ignore the time. */
  getCurrentTime: (_player, _request, game) => ({ time: game.now() }),
}

/** Sets one bit of a text of the player's record; the client counts from 1 here. */
function flagIn(field: 'frontIndex' | 'frontDayIndex' | 'redIndex'): Answer {
  return (player, { index, value }, game) => {
    player.userInfo[field] = ByteTool.setBytesBit(player.userInfo[field], index, value) ?? player.userInfo[field]
    game.push(player, 'sendObjectUpdate', { [field]: player.userInfo[field] })
  }
}

export const WispwoldArea: Answers = {
  getAllEmail: () => ({ code: 0, data: { allEmail: [] } }),
  backGroundCut() {},
  setFrontIndex: flagIn('frontIndex'),
  setFrontDayIndex: flagIn('frontDayIndex'),
  setRedIndex: flagIn('redIndex'),
}
