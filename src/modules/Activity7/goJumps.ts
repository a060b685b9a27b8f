/** Where the "go" button of a daily task leads. */
import { CreateRoomSourceType, GameModeID, RoleType, SelectModeID, StorePage } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { openRoleToUpgrade } from '#widgets/features/activity/pageLinks'

/**
 * Which fields are set depends on the task. `toBattle` reads all but `subType`, which belongs to
 * `toEquipment`.
 */
export interface TaskCondition {
  roleType?: RoleType
  openBoxCnt?: number
  recureCnt?: number
  teamNum?: number
  carryItemSubType?: number[]
  /** Each is a mode and a battle type, joined by "_". */
  modeBattleType?: string[]
  subType?: number[]
}

// Sub-types of items.
const HUMAN_ITEM = 6
const GHOST_ITEM = 7
const GIFT = 10
const HUMAN_EQUIPMENT = [2, 3]
/** The battleground, as `modeBattleType` names it. */
const BATTLEGROUND = '4_8'
/** How many of a camp's best roles are searched for equipment to upgrade. */
const BEST_ROLES = 5

const toHumanRoom = () => CreateRoomRule.inst.openRoomWin(RoleType.HUMAN, GameModeID.free)
/**
 * Called while the table of jumps is built. It fixes the page of the store and returns the
 * function that opens it later.
 */
const toStore = (gotoPage: StorePage) => () => ModuleMgr.openModule(UIDefine.Store, true, { gotoPage })

/**
 * Unlike the human room, this one is opened after a check. If that fails, nothing is opened here.
 */
function toGhostRoom(): void {
  if (CreateRoomRule.inst.checkCanPlay(RoleType.GHOST)) CreateRoomRule.inst.openRoomWin(RoleType.GHOST, GameModeID.free)
}

function toBattleground(): void {
  const mode = ModeConfig.inst.getTypeData(GameModeID.battleground)
  const wish = { createRoomSourceID: CreateRoomSourceType.DaTaoSha, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND }
  // A mode without a row in the table counts as locked, too.
  if (mode?.checkModeIsOpenByDan()) CreateRoomRule.inst.openRoomWin(RoleType.HUMAN, GameModeID.battleground, -1, -1, wish)
  else Toasts.show(`菁英选拔暂未解锁，任意阵营达到${Star2Config.inst.getDataByStar(mode?.maxStar)?.name}解锁`)
}

/**
 * The first case that holds wins, so the order matters: a task with `openBoxCnt` 3 and the carried
 * sub-type 7 leads to the human room, not to the ghost's. A count of 0 is the same as none, and of
 * the two lists the first element alone is looked at. A condition that fits no case opens a room
 * by the last role.
 */
function toBattle({ roleType, openBoxCnt, recureCnt, teamNum, carryItemSubType: carried, modeBattleType }: TaskCondition): void {
  if (roleType === RoleType.HUMAN || openBoxCnt || recureCnt || teamNum) toHumanRoom()
  else if (roleType === RoleType.GHOST || carried?.[0] === GHOST_ITEM) toGhostRoom()
  else if (carried?.[0] === HUMAN_ITEM) toHumanRoom()
  else if (modeBattleType?.[0] === BATTLEGROUND) toBattleground()
  else CreateRoomRule.inst.openRoomByLastRole()
}

function toGift(): void {
  const [best] = MVCMgr.itemProxy.getItemDatasBySubType([GIFT])
  if (best) ModuleMgr.openModule(UIDefine.Bag, true, { itemID: best.id })
  else Toasts.show('你当前没有礼物，无法赠与')
}

function toEquipment({ subType = [] }: TaskCondition): void {
  const { roleProxy } = MVCMgr
  const { lastHumanId, lastGhostId } = GlobalValue.userInfo
  // One human sub-type, 2 or 3, is enough. An empty list means the ghosts.
  const isHuman = subType.some((one) => HUMAN_EQUIPMENT.includes(one))
  const roles = isHuman ? roleProxy.getHumanRoleList() : roleProxy.getGhostRoleList()
  // Sorted as a copy, because `sort` would reorder the proxy's list in place. Equal levels go by
  // the lower id: levels 30, 30 and 12 with the ids 4, 2 and 9 give 2, 4, 9.
  const best = [...roles].sort((a, b) => b.level - a.level || a.id - b.id).slice(0, BEST_ROLES)
  // Without any ghost there is nothing to upgrade, so a window of its own opens. Otherwise the
  // camp's last role goes ahead of its best ones, even if it is also among them.
  if (!isHuman && roles.length === 0) ModuleMgr.openModule(UIDefine.NoGhost)
  else openRoleToUpgrade([(isHuman ? lastHumanId : lastGhostId)?.roleID, ...best.map(({ id }) => id)])
}

function toGym(): void {
  // As with the battleground, a missing row counts as locked.
  if (SelectModeConfig.inst.getTypeData(SelectModeID.placeGameHuman)?.checkModeIsOpen()) TrainingCampHandler.instance.openTrainingCamp()
  else Toasts.show('训练馆暂未解锁,任意阵营达到青铜I解锁')
}

const jumps: Record<string, ((condition: TaskCondition) => void) | undefined> = {
  finishCombat: toBattle,
  qiFu: toHumanRoom,
  shopBuy: toStore(StorePage.Money),
  sendGift: toGift,
  levelUpEquip: toEquipment,
  inviteFriend: toHumanRoom,
  startTrainingCamp: toGym,
  shopBFBuy: toStore(StorePage.BinFen),
}

/**
 * A type that the table doesn't have leads nowhere, without a message. The empty object stands in
 * for a missing condition because `toBattle` and `toEquipment` take theirs apart at once.
 */
export function goToTask(taskType: string, condition?: TaskCondition | null): void {
  jumps[taskType]?.(condition ?? {})
}
