import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { RoleType } from '#common/define/Enums'
import { CustomizeType } from '#common/define/Enums'
import { Log } from '#common/Log'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { HonorTipConfig } from '#tables/readers/HonorTipConfig'

/** Everybody owns these two. They mean the plain banner of the player's side. */
const PLAIN_BANNERS = [1, 2]

export function seatOf(userId: Id): number {
  return CombatApi.battleProxy.getRoleInfo(userId)?.index ?? 0
}

/** Loads the banner that a player has chosen for the tips about him. */
export function loadHonorTip(loader: FuiLoader, userId: Id, side: RoleType): void {
  const chosen = Number(CombatApi.battleProxy.getRoleInfo(userId)?.useCustomize?.[CustomizeType.honorTip])
  const isPlain = !chosen || PLAIN_BANNERS.includes(chosen)
  const row = isPlain ? HonorTipConfig.inst.getDefault(side) : HonorTipConfig.inst.getTypeData(chosen, false)
  const name = `HonorTip${row?.resId}`
  loader.clear()
  if (FuiPackage.has(name, name)) loader.url = FuiPackage.itemUrl(name, name)
  else Log.w('honorTip', `${name} is not loaded`)
}
