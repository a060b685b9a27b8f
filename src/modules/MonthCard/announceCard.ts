import { DateUtil } from '#common/DateUtil'
import { ItemId, PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, showAlert } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { isAccepted } from '#net/reply'
import { timers } from '#platform/engine/time'
import { Tagged } from '#platform/ui/text/Tagged'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { queueKept } from '#session/rules/popups'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { RewardCard } from '#tables/readers/MonthCardConfig'
import { queuePopup } from '#widgets/features/queuePopup'

/** The items of the season card, and the decoration in one of them. */
const FLOW_ITEM = 608_002
const FLOW = 8002
const TRIES = 10
const TRY_GAP_MS = 100

/** Waits for something that the server is about to send; undefined when it doesn't come within a second. */
async function waitFor<T>(find: () => T): Promise<T | undefined> {
  for (let tries = 0; tries < TRIES; tries++) {
    const found = find()
    if (found) return found
    await new Promise<void>((done) => timers.once(done, TRY_GAP_MS))
  }
  return undefined
}

const waitForItem = (id: number) => waitFor(() => MVCMgr.itemProxy.getFirstItemByItemId(id))

/** The text is created when the alert is shown, because it contains the remaining days. */
function queueAlert(text: () => string): void {
  queuePopup(() => showAlert(text()), queueKept)
}

async function startScreenEye(): Promise<void> {
  const item = await waitForItem(ItemId.SCREEN_EYE)
  const before = GlobalValue.userInfo.muYanDay
  if (!item || !(await isAccepted(ItemHandler.instance.costItem(item.rid, 1)))) return
  await waitFor(() => GlobalValue.userInfo.muYanDay !== before)
  queueAlert(() => `幕眼已生效\n剩余有效时间${GlobalValue.userInfo.muYanDay}天`)
}

async function wearFlow(): Promise<void> {
  const owned = () => GlobalValue.userInfo.frames[FLOW]
  const item = await waitForItem(FLOW_ITEM)
  if (!item) return
  await ItemHandler.instance.costItem(item.rid, 1)
  // The item is used automatically, so a refusal isn't shown to the player.
  if (!(await waitFor(owned)) || (await FrameHandler.instance.setFrame(FLOW)).code) return
  queueAlert(() => `流景已生效\n剩余有效时间${(owned()?.day ?? 0) + DateUtil.daysLeft(owned()?.endTime ?? 0)}天`)
}

function offerDecorating(channel: number): MyAlertWindow {
  const texts = CommStrConfig.inst
  const question = askSure(Tagged.of(texts.monthCardActivatedGotoSetupConfirm), () => {
    ModuleMgr.closeModule(UIDefine.ActivityCenter)
    ModuleMgr.openModule(UIDefine.PersonalSet, false, { type: PersonalTabType.Decorate })
  })
  return question.setContentVars({ nameStr: Tagged.of(texts.getMonthCardName(channel)), rewardStr: Tagged.of(texts.getMonthCardReward(channel)) })
}

/** Uses the items of a new card, and shows what each has done. Stops when the player leaves the page. */
export async function announceCard(channel: number, isGone: () => boolean): Promise<void> {
  const steps = channel === RewardCard.Season ? [startScreenEye, wearFlow] : []
  for (const step of [...steps, () => queuePopup(() => offerDecorating(channel), queueKept)]) if (!isGone()) await step()
}
