/*
 * Makes a finished match of one ghost against five humans as a settlement record. `userOf` builds
 * a player's entry from his side and place, and `sampleSettlement` puts the entries into
 * `userData` under their IDs.
 */
import { BATTLE_STATUS, GameModeID, RoleType } from '#common/define/Enums'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'

const NAMES = ['守夜人', '阿灯', '小满', '石头', '青禾']

/**
 * `place` counts from 0 within a side and varies the entries: a human at place 2 gets sex 1,
 * status 2 and `fiveElemId` 3.
 */
function userOf(userID: string, userName: string, roleID: number, roleType: RoleType, place: number): SettlementUser {
  const isHuman = roleType === RoleType.HUMAN
  return {
    userID,
    userName,
    roleID,
    roleType,
    camp: roleType,
    skinId: roleID * 100 + 1,
    sex: 1 + (place % 2),
    level: 5,
    avatar: GlobalValue.userInfo?.avatar ?? '',
    headFrameID: 1,
    backgroundFrameID: isHuman ? undefined : 501,
    result: isHuman ? BattleResult.LOST : BattleResult.WON,
    status: place === 2 ? 2 : 1,
    fiveElemId: isHuman ? (place % 5) + 1 : undefined,
    evaluate: { 1: [2, 200] },
    evaluateLevel: ['S', 'A', 'A', 'A'][place],
    titleList: [{ id: 1, cnt: 1 }],
    useTitle: place === 0 ? { id: 1, lv: 1 } : undefined,
  }
}

/** A made-up battle that the humans have lost, for testers who want to see the screens after it. */
export function sampleSettlement(userID = GlobalValue.userInfo.userID, roleID = 101): IBattleSettlement {
  // The first name goes to the ghost, the others to humans with the IDs 2, 3, AI2 and AI3.
  // `userID` must differ from all of these, since a later entry replaces an earlier one with the
  // same key.
  const [ghost, ...humans] = NAMES
  const users = [
    userOf(userID, GlobalValue.userInfo?.userName ?? '提灯人', roleID, RoleType.HUMAN, 0),
    userOf('1', ghost, 301, RoleType.GHOST, 0),
    ...humans.map((name, i) => userOf(i < 2 ? String(i + 2) : `AI${i}`, name, 102 + i, RoleType.HUMAN, i + 1)),
  ]
  // The gain of 100 leads from level 1 with 0 to level 2 with 20, which fits a need of 80.
  // `RoleExp` takes the need from its table instead and doesn't read `newExp`.
  return {
    frameId: 0,
    battleStatus: BATTLE_STATUS.ENDED,
    battleType: TypeDefine.BATTLE_TYPE_NORMAL,
    battleMode: GameModeID.match5v1,
    teamResult: { [RoleType.HUMAN]: BattleResult.LOST, [RoleType.GHOST]: BattleResult.WON },
    userData: Object.fromEntries(users.map((user) => [user.userID, user])),
    completeSafes: [],
    settlementData: {
      oldRoleLevel: 1,
      oldExp: 0,
      newRoleLevel: 2,
      newExp: 20,
      nowWeekExp: 100,
      oldGhostStar: 0,
      oldGhostStarScore: 0,
      oldHumanStar: 3,
      oldHumanStarScore: 0,
      dropList: { winExp: 100, douCntExp: 0, totalExp: 100, changeStarScore: 20 },
    },
  }
}
