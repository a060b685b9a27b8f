/** Tickets, and the tasks that give them. */
import { ItemId, RedDotType, TrainingCampTaskState } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { askSure } from '#framework/ui/alerts'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RedDotCom } from '#widgets/marks/RedDotCom'

export const UNDER_MAINTENANCE = '训练馆正在更新维护中，请稍后再试哦'

export function ticketCount(): number {
  return MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TRAINING_GYM_TICKET)
}

/** If the tickets are not enough, offers to open the tasks that give some. */
export function checkTickets(needed: number): boolean {
  const isEnough = ticketCount() >= needed
  if (!isEnough) askSure(`入场券不足${needed}张，无法进入\n是否立即前往获取？`, () => sendGymNote('OPEN_TRAINING_ASSET_PANEL'))
  return isEnough
}

/** Shows a red dot if a task's reward can be claimed. */
export function updateTaskReadPoint(holder: FuiComponent): void {
  const hasReward = MVCMgr.trainingCampProxy.sortedTaskArr?.some(({ state }) => state === TrainingCampTaskState.COMPLETED)
  if (!hasReward) holder.removeChildren(0, -1, true)
  else if (holder.numChildren === 0) RedDotCom.create(holder).type = RedDotType.EXCLAM
}
