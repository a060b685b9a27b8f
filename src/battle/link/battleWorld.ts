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

const NOBODY: ReadonlyMap<string, CoreEntity> = new Map()

/** The running battle, as the frame sync sees it. */
export const battleWorld: SyncWorld = {
  get frameJam() {
    return CombatApi.frameJam
  },
  roles: () => CombatApi.battleProxy?.getMoveEnityData() ?? NOBODY,
  now,
  frameBegins(frameId) {
    BattleTime.inst.frameID = frameId
    CombatApi.logicFramePassTime = 0
  },
  walkOn(role) {
    if (role === CombatApi.controlEntity && keepsWalking(role)) role.roleMoveComp.moveStraight()
  },
  isReplay: () => GlobalValue.watchRecord,
  feedReplay: () => RecordPlayer.inst.getFrame(),
  showLagTip(isShown) {
    // A lesson has no server to catch up with.
    if (isShown === SyncGameTips.isOpening || (isShown && guideClientBattle())) return
    if (isShown) SyncGameTips.inst.show()
    else SyncGameTips.inst.hide()
  },
  report: reportError,
}

/** The player holds a direction and may follow it, or a skill moves the role. */
export function keepsWalking({ roleMoveComp: mover, ownerBattleUserId }: RoleEntity): boolean {
  const isTakenOver = CombatApi.battleProxy?.getRoleInfo(ownerBattleUserId)?.isAiTakeOver
  return mover.isAutoMove.value || (mover.userHandle && !isTakenOver && mover.moveTypeBoo.value)
}
