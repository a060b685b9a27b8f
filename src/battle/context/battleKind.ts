/** What kind of battle is running, and for whom. */
import { CombatApi } from '#battle/context/CombatApi'
import { GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { CommConfig } from '#tables/readers/CommConfig'

/** Whether the battle has no server, so that the client plays its part. */
export function guideClientBattle(): boolean {
  return CombatApi.battleProxy?.instanceTypeData?.guideClientBattle ?? false
}

export function needGuideSystem(): boolean {
  return CombatApi.battleProxy?.instanceTypeData?.needGuideSys ?? false
}

export function isHumanGuide(): boolean {
  return CombatApi.battleProxy?.battleType === TypeDefine.BATTLE_TYPE_GUIDEHUMAN && !RecordPlayer.inst.isWatchRecord
}

export function isHumanFirstGame(): boolean {
  const user = GlobalValue.userInfo
  return !guideClientBattle() && isMe(CombatApi.viewEntity?.ownerBattleUserId) && !user.getModeData(GameModeID.free).humanGameCnt
}

/** Whether the element of a downed human is shown at once. Otherwise it is explained first. */
export function InViewKnowColor(): boolean {
  if (CombatApi.hideDieKnowColor || GlobalValue.isAudience || CombatApi.battleProxy?.mode !== GameModeID.free) return true
  return GlobalValue.userInfo.getModeData(GameModeID.free).ghostStar > CommConfig.inst.showKnowColorGhostStar
}
