import { BATTLE_STATUS, GameModeID } from '#common/define/Enums'
import type { IBattleSettlement } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'

/** Stands in place of a reward that is still open. */
export const PENDING = '赛后结算'

/** Whoever leaves a battle that others play on may get his rewards only when it ends. `got`: how much he has got already. */
export function isPending({ battleStatus = BATTLE_STATUS.ENDED, battleMode, battleType }: IBattleSettlement, got: number | undefined): boolean {
  const isUnrewarded = battleMode === GameModeID.customRoom || battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY
  return battleStatus !== BATTLE_STATUS.ENDED && !got && !isUnrewarded
}
