/** The marks that a player sets on the map for his camp. Minimap, map window and signal buttons share one cooldown. */

import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { passedTime } from '#common/BattleTime'
import { LogId } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'

export enum MapSignalType {
  DANGER = 1,
  NOTE = 3,
}

/** ms; 0 when the next signal may be sent. */
export function signalCooldownLeft(): number {
  return Math.max(0, CombatApi.battleProxy.sendMapSignalCdEndTime - passedTime())
}

/** `source` names the control in the operation log. */
export function logRefusedSignal(source: string): void {
  logAction(LogId.Log_1046, `${source}(冷却中)`)
}

/** Starts the shared cooldown. */
export function sendMapSignal(type: MapSignalType, place: Vec2, source: string): void {
  CombatApi.battleProxy.sendMapSignalCdEndTime = passedTime() + CommConfig.inst.smallMapCd
  broadcastSignal(type, place)
  logAction(LogId.Log_1046, `${source}(成功)`)
}

export function broadcastSignal(type: MapSignalType, { x, y }: Vec2): void {
  const me = CombatApi.battleProxy.getMyRoleInfo()
  const viewer = CombatApi.viewEntity
  if (me && viewer) CombatApi.link.requests.broadcastMinimap({ index: me.index, type, camp: viewer.camp, x, y })
}
