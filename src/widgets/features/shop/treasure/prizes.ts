/** The kinds of things that are drawn and exchanged. */
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { Bonus } from '#session/rules/RewardUtil'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'

/** `type` of a prize; 5 to 7 are other goods. */
export enum PrizeType {
  Stone = 1,
  Skin,
  Customize,
  Frame,
  Role = 8,
}

/** What rows of the pool and of the exchange have in common. */
export type Prize = Pick<TreasureTypeData, 'id' | 'type' | 'bigRes' | 'bonus' | 'desc' | 'level' | 'frame' | 'frameIcon' | 'frameIconOffset'>

/** The player's record of a prize that is a role or a skin. */
export function ownedFigure({ type, bonus }: Prize) {
  if (type === PrizeType.Skin) return MVCMgr.roleProxy.getSkinInfo(bonus.skinList[0].id)
  return type === PrizeType.Role ? MVCMgr.roleProxy.getRoleInfo(bonus.roleList[0].id) : undefined
}

export function isOwnedForever(prize: Prize): boolean {
  const { haveCustomize, frames } = GlobalValue.userInfo
  const { customizeList, frameList }: Bonus = prize.bonus ?? {}
  const [customize, frame] = [customizeList?.[0], frameList?.[0]]
  if (prize.type === PrizeType.Customize) return !!(customize && haveCustomize?.[customize.customizeType ?? 0]?.[customize.id]?.forever)
  if (prize.type === PrizeType.Frame) return !!(frame && frames?.[frame.id]?.forever)
  const figure = ownedFigure(prize)
  return !!(figure?.hasRole && figure.forever)
}

/** The skin whose figure shows a role or skin, or the first skin of the role that stones stand for. */
export function skinIdOf({ type, bigRes }: Prize): number {
  return Number(type === PrizeType.Skin ? bigRes : `${bigRes}01`)
}
