import { DateUtil } from '#common/DateUtil'
import { ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import { BOX_PLACES } from '#models/vo/userRecords'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { Advertisement, ShareADConfig } from '#tables/readers/ShareADConfig'

/** A box of the list; the result screen marks its copy with `store`, which goes along with the requests. */
export type ShownBox = BoxInfo & { store?: number }

export function boxAt(pos: number | undefined): BoxInfo | undefined {
  return pos ? GlobalValue.userInfo.boxList[pos] : undefined
}

export function slotOf(box: BoxInfo): number {
  return box.pos ?? Number(Object.entries(GlobalValue.userInfo.boxList).find(([, listed]) => listed === box)?.[0])
}

export function stateOf(box: BoxInfo): BoxState {
  return MVCMgr.userProxy.getBoxState(box)
}

export function hasBoxUnlocking(): BoxInfo | undefined {
  return BOX_PLACES.map(boxAt).find((box) => box && stateOf(box) === BoxState.UNLOCKING)
}

export function countdownText(seconds: number): string {
  return DateUtil.formatTime(seconds, 3, true)
}

/** Not possible before the server has sent the day's counter of advertisements. */
export function canUpgrade({ id }: BoxInfo): boolean {
  return (
    BoxConfig.inst.getTypeData(id)?.boxType === 1 &&
    !!GlobalValue.userInfo.dayShareAd?.[Advertisement.UpgradeBox] &&
    ShareADConfig.inst.isLeftToday(Advertisement.UpgradeBox)
  )
}

export function speedUpText(secondsLeft: number): string {
  const saved = ShareADConfig.inst.getTypeData(Advertisement.SpeedUpBox)?.args?.disTime ?? 0
  return secondsLeft >= saved ? `减少${saved / 3600}小时` : '立即打开'
}

export function ticketsHeld(): number {
  return MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.BOX_TICKET)
}
