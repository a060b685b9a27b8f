import { ByteTool } from '#common/ByteTool'
import { announceVersion } from '#server/announcement'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { selectReconnect } from '#server/battles'
import { updateRole, updateUser } from '#server/belongings'
import { nobleAnswers } from '#server/noble'
import { onceRewardAnswers } from '#server/onceRewards'
import type { Player } from '#server/Player'
import { profileAnswers } from '#server/profile'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { resultAnswers } from '#server/results'
import { socialAnswers } from '#server/social/playerAnswers'
import { rows } from '#server/tables'
import { townWikiHandle } from '#server/townWiki'

const MOST_FLAGS = 1024

export const connector: Answers = {
  /** A `code` would make the client ignore the time. */
  getCurrentTime: (_player, _request, game) => ({ time: game.now() }),
}

/** Sets one bit of a text of the player's record; the client counts from 1 here. */
function flagIn(field: 'frontIndex' | 'frontDayIndex' | 'redIndex'): Answer {
  return (player, { index, value }, game) => {
    if (!(index >= 1 && index <= MOST_FLAGS) || (value !== 0 && value !== 1)) return refuse('参数错误')
    updateUser(player, { [field]: ByteTool.setBytesBit(player.userInfo[field], index, value) }, game)
  }
}

/** The player's record of the role, if it has that skin. */
function roleWithSkin(player: Player, { roleID, skinID }: Body): Body | undefined {
  const role = player.userInfo.roleData[Number(roleID)]
  return role?.skins[Number(skinID)] ? role : undefined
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

  getUserCombatLog(_player, { userID, label }, game) {
    const other = game.findPlayer(userID)
    return other ? { code: 0, results: fullCombatLogOf(other, game).filter((entry) => entry.label === label) } : refuse('该玩家不存在')
  },

  setUseRole(player, request, game) {
    const role = roleWithSkin(player, request)
    if (!role) return refuse('尚未拥有该角色或皮肤')
    const used = { roleID: role.id, skinID: Number(request.skinID) }
    const camp = String(rows('role').find(({ id }) => id === role.id)?.type)
    updateRole(player, role.id, { useSkinID: used.skinID }, game)
    updateUser(player, { useRole: { ...player.userInfo.useRole, [camp]: used, last: used } }, game)
  },

  setUseSkinID(player, request, game) {
    const role = roleWithSkin(player, request)
    if (!role) return refuse('尚未拥有该角色或皮肤')
    updateRole(player, role.id, { useSkinID: Number(request.skinID) }, game)
  },

  updateUserCoordinates(player, { longitude, latitude }) {
    if (!Number.isFinite(longitude) || !Number.isFinite(latitude)) return refuse('参数错误')
    Object.assign(
      player.part('place', () => ({})),
      { longitude, latitude },
    )
  },
}
