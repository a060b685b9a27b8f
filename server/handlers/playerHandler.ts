/*
 * Gathers the requests about a player himself: his profile, results, nobility, social matters,
 * roles and the small flags of his client. Most are answered by objects spread in here, and what
 * stands in full below is the time, the flag texts, the combat log and the position. The weekly
 * benefit and the marking of rewards are passed on as this module's `newWeek` and `onEvent`.
 */
import { ByteTool } from '#common/ByteTool'
import { announceVersion } from '#server/announcement'
import type { Answer, Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { selectReconnect } from '#server/battles'
import { updateUser } from '#server/belongings'
import { nobleAnswers, payWeeklyBenefit } from '#server/noble'
import { onceRewardAnswers } from '#server/onceRewards'
import { profileAnswers } from '#server/profile'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { resultAnswers } from '#server/results'
import { markRewards } from '#server/social/mail'
import { socialAnswers } from '#server/social/playerAnswers'
import { townWikiHandle } from '#server/townWiki'
import { useRole, wearSkin } from '#server/usedRoles'

const MAX_FLAGS = 1024

export const newWeek = payWeeklyBenefit
export const onEvent = markRewards

export const connector: Answers = {
  /** The reply has no `code`, because the client would ignore the time then. */
  getCurrentTime: (_player, _request, game) => ({ time: game.now() }),
}

/** Sets one bit of a text of the player's record; the client counts from 1 here. */
function flagIn(field: 'frontIndex' | 'frontDayIndex' | 'redIndex'): Answer {
  return (player, { index = 0, value }, game) => {
    // Written as a negated range so that NaN fails it too. The limit also keeps a client from
    // growing the text at will.
    if (!(index >= 1 && index <= MAX_FLAGS) || (value !== 0 && value !== 1)) return refuse('参数错误')
    updateUser(player, { [field]: ByteTool.setBytesBit(player.userInfo[field], index, value) }, game)
  }
}

export const WispwoldArea: Answers = {
  readVersion: (player, _request, game) => announceVersion(player, game, { isRead: 1 }),

  ...resultAnswers,
  ...onceRewardAnswers,
  ...profileAnswers,
  ...nobleAnswers,
  ...socialAnswers,

  backGroundCut() {},
  selectReconnect,
  townWikiHandle,
  setFrontIndex: flagIn('frontIndex'),
  setFrontDayIndex: flagIn('frontDayIndex'),
  setRedIndex: flagIn('redIndex'),

  /** The client offers a replay of matches with an `endTime`, so those whose record is gone have none. */
  getUserCombatLog(_player, { userID, label }, game) {
    const other = game.findPlayer(userID)
    if (!other) return refuse('该玩家不存在')
    const entries = fullCombatLogOf(other, game).filter((entry) => entry.label === label)
    // Entries without a record are copied before `endTime` is blanked, so the log itself keeps its
    // times.
    return { code: 0, results: entries.map((entry) => (game.records.has(String(entry.videoID)) ? entry : { ...entry, endTime: undefined })) }
  },

  setUseRole: useRole,
  setUseSkinID: wearSkin,

  updateUserCoordinates(player, { longitude, latitude }) {
    // Only undefined is refused, since 0 is a real coordinate. Both must be there, as the distance
    // in the nearby list relies on the pair.
    if (longitude === undefined || latitude === undefined) return refuse('参数错误')
    Object.assign(
      player.part('place', () => ({})),
      { longitude, latitude },
    )
  },
}
