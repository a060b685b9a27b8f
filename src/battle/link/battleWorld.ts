import { guideClientBattle } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { SyncWorld } from '#battle/link/SyncMoveMgr'
import { BattleTime } from '#common/BattleTime'
import { GlobalValue } from '#common/GlobalValue'
import { reportError } from '#platform/engine/current'
import { now } from '#platform/engine/time'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { SyncGameTips } from '#widgets/dialogs/SyncGameTips'

const NO_ROLES: ReadonlyMap<string, CoreEntity> = new Map()

/** Connects `SyncMoveMgr` to the running battle. */
export const battleWorld: SyncWorld = {
  get frameJam() {
    return CombatApi.frameJam
  },
  roles: () => CombatApi.battleProxy?.getMoveEnityData() ?? NO_ROLES,
  now,
  onFrameBegin(frameId) {
    BattleTime.inst.frameID = frameId
    CombatApi.logicFramePassTime = 0
  },
  resumeWalk(role) {
    if (role === CombatApi.controlEntity && keepsWalking(role)) role.roleMoveComp.moveStraight()
  },
  isReplay: () => GlobalValue.watchRecord,
  requestReplayFrame: () => RecordPlayer.inst.getFrame(),
  showLagTip(isShown) {
    // A battle without a server can't lag.
    if (isShown === SyncGameTips.isOpening || (isShown && guideClientBattle())) return
    if (isShown) SyncGameTips.inst.show()
    else SyncGameTips.inst.hide()
  },
  report: reportError,
}

/** Whether the role goes on walking: because the player holds a direction and may move, or because a skill moves it. */
export function keepsWalking({ roleMoveComp: mover, ownerBattleUserId }: RoleEntity): boolean {
  const isTakenOver = CombatApi.battleProxy?.getRoleInfo(ownerBattleUserId)?.isAiTakeOver
  return mover.isAutoMove.value || (mover.userHandle && !isTakenOver && mover.moveTypeBoo.value)
}
