/*
 * Gathers in one object what the running battle, its map row and the player's record say, so that
 * each widget's condition can be a plain function of these facts. The flags are worked out once,
 * at the call: a later change of `GlobalValue.isAudience`, for example, needs a new call.
 */
import { isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import type { BattleData } from '#battle/define/snapshot'
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { MapConfig } from '#tables/readers/MapConfig'

/** A human gets the hints for new players in this many games. */
const FIRST_GAMES = 2

export type HudFacts = ReturnType<typeof gatherHudFacts>

/** Everything about the battle and the player that decides which widgets are built. */
export function gatherHudFacts(roleType: RoleType, battle: BattleData) {
  const model = CombatApi.battleProxy
  const isSpectator = GlobalValue.isAudience
  const stats = GlobalValue.userInfo.getModeData(GameModeID.free)
  // `RoleType.ALL` counts for both camps, and a spectator plays neither, whichever role is passed
  // in.
  const plays = (camp: RoleType) => !isSpectator && (roleType === camp || roleType === RoleType.ALL)
  const playsHuman = plays(RoleType.HUMAN)
  // With `FIRST_GAMES` at 2, a human with 0 or 1 recorded games counts as new, and one with 2 no
  // longer does.
  const isOrdinaryMatch = model.mode === GameModeID.match5v1 && !RecordPlayer.inst.isWatchRecord && !isHumanGuide()
  return {
    battle,
    roleType,
    stats,
    instance: model.instanceTypeData,
    map: MapConfig.inst.getTypeData(battle.mapId, false),
    isHunting: model.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
    isBattleground: model.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND,
    isSpectator,
    playsHuman,
    playsGhost: plays(RoleType.GHOST),
    isNewHuman: playsHuman && isOrdinaryMatch && stats.humanGameCnt < FIRST_GAMES,
  }
}
