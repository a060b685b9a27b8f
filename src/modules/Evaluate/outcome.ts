/** The result, sound and warning that the evaluation shows for the player's own battle. */
import { BATTLE_STATUS } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { BattleResult } from '#common/define/settlement'
import { CreditConfig } from '#tables/readers/CreditConfig'
import { hasSideWon, isHuman, isHunting } from '#widgets/features/results/record'

/**
 * The values 0 to 3 are passed on as page numbers of "result", so their order matters.
 */
export enum EvaluateResultPage {
  Victory,
  MissionComplete,
  KO,
  Defeat,
}

export function resultPageOf(record: IBattleSettlement, user: SettlementUser): EvaluateResultPage {
  // A player can win while the side loses: that entry gets MissionComplete instead of Victory.
  if (user.result === BattleResult.WON) return hasSideWon(record, user.roleType) ? EvaluateResultPage.Victory : EvaluateResultPage.MissionComplete
  // Without a win, a human gets KO as long as the battle has not ended. A human in an ended battle
  // and everyone else get Defeat.
  return isHuman(user) && record.battleStatus !== BATTLE_STATUS.ENDED ? EvaluateResultPage.KO : EvaluateResultPage.Defeat
}

export function resultSoundOf(record: IBattleSettlement, user: SettlementUser): SoundEnum {
  // Hunting has no losing sound, whatever the entry's result.
  if (isHunting(record)) return SoundEnum.Five_Win
  const [win, loss] = isHuman(user) ? [SoundEnum.Five_Win, SoundEnum.Five_Fail] : [SoundEnum.Judge_Win, SoundEnum.Judge_Fail]
  return user.result === BattleResult.WON ? win : loss
}

export function creditWarningOf({ settlementData }: IBattleSettlement): string | undefined {
  const { matchLimit, dropLimit } = CreditConfig.inst
  const warnings: Record<number, string | undefined> = {
    1: `你的信誉分低于${matchLimit}分，无法升降段位/获得宝箱`,
    2: `你的信誉分低于${dropLimit}分，无法获得宝箱`,
  }
  // A missing type counts as 0, which has no text, so the caller gets undefined and shows nothing.
  return warnings[settlementData?.dropList?.notDropType ?? 0]
}
