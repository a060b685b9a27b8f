/** What confirming does, by what the role was chosen for. */

import { CHANGE_ROLE_ENTRY_TYPE, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { SkinChoice } from '#modules/ChangeRole/ChangeRoleOpenParams'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'

export interface Choice extends SkinChoice {
  /** Another role or skin than the player came with. */
  isChange: boolean
}

/** Roles for the room. It outlives the chooser, which may be opened again before an answer comes. */
const latest = new LatestRequest()

/** The valid trial card that lasts the shortest time. */
function getTycItemInfo(roleId: number): ItemInfo | undefined {
  const kinds = [...ItemConfig.inst.getTykListByRoleId(roleId)].sort((a, b) => a.day - b.day)
  return kinds.flatMap(({ id }) => MVCMgr.itemProxy.getItemListByItemId(id)).find((card) => !card.expried)
}

/** Cards whose use the server hasn't answered yet, by role. A second wish for the role waits for the same answer, so it takes no second card. */
const cardsInUse = new Map<number, Promise<boolean>>()

async function useTrialCard(roleId: number): Promise<boolean> {
  const card = getTycItemInfo(roleId)
  const use = cardsInUse.get(roleId) ?? (card && isAccepted(ItemHandler.instance.costItem(card.rid, 1)))
  if (!use) return false
  cardsInUse.set(roleId, use)
  try {
    return await use
  } finally {
    cardsInUse.delete(roleId)
  }
}

/** Also sends the role that the player came with: another choice may be under way, which his seat doesn't show yet. */
async function selectInRoom({ roleTD, skinID }: Choice): Promise<boolean> {
  CMD.instance.operlog(LogId.Log_2234)
  if (!MVCMgr.roleProxy.hasRole(roleTD.id)) {
    const isLatest = latest.begin()
    if (!(await useTrialCard(roleTD.id)) || !isLatest()) return false
  } else latest.cancel()
  MatchHandler.instance.selectRole(roleTD.id, skinID)
  return true
}

function sendToTrain({ roleTD, skinID, isChange }: Choice, close: () => void): void {
  CMD.instance.operlog(LogId.Log_3512)
  GameTextTipsMgr.getInstance().createCostTrainingTicketWindow('1', [roleTD.name], (starts) => {
    if (!starts) return
    if (isChange) MatchHandler.instance.selectRole(roleTD.id, skinID)
    TrainingCampHandler.instance.startTraining(String(roleTD.id))
    close()
  })
}

/** Calls `close` if the choice was carried out; otherwise the chooser stays open. */
export async function confirmChoice(entryType: CHANGE_ROLE_ENTRY_TYPE, choice: Choice, close: () => void): Promise<void> {
  const { roleTD, skinID } = choice
  if (entryType === CHANGE_ROLE_ENTRY_TYPE.TRAINING_GYM) return sendToTrain(choice, close)
  if (entryType === CHANGE_ROLE_ENTRY_TYPE.ROOM && !(await selectInRoom(choice))) return
  if (entryType === CHANGE_ROLE_ENTRY_TYPE.CUSTOMIZE) {
    MVCMgr.facade.sendNotification(MainNotes.CUSTOMIZE_ROLE_CHANGED, { roleType: roleTD.type, roleId: roleTD.id, skinId: skinID })
  }
  close()
}
