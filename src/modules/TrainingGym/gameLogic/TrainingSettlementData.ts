/** One role's results in a training. */
export interface TrainingSettlementData {
  roleId: number
  /** Shown for humans. */
  saveCnt: number
  openSafeBoxCnt: number
  /** Shown for ghosts. */
  knockDownCnt: number
  weedOutCnt: number
  addExp: number
  addCoin: number
  /** Before the reward. */
  oldLevel: number
  oldExp: number
}

interface RoleBonus {
  gold: number
  exp: number
  oldExp: number
  oldLevel: number
}

/** The server's reward, by role id. */
export type TrainingBonus = Record<number, RoleBonus | undefined> | undefined

/** Numbers that the server has left out are 0. */
export function settlementOf(roleId: number, counts: Partial<TrainingSettlementData> = {}, bonus: Partial<RoleBonus> = {}): TrainingSettlementData {
  const { saveCnt = 0, openSafeBoxCnt = 0, knockDownCnt = 0, weedOutCnt = 0 } = counts
  const { gold: addCoin = 0, exp: addExp = 0, oldExp = 0, oldLevel = 0 } = bonus
  return { roleId, saveCnt, openSafeBoxCnt, knockDownCnt, weedOutCnt, addCoin, addExp, oldExp, oldLevel }
}
