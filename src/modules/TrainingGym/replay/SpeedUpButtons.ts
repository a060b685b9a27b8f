/*
 * Runs two buttons that ask the server to speed up a training, one for a card and one for a
 * sufficient VIP level. A tap first checks that this kind of speed-up isn't active yet, then sends
 * the request or offers a way to get what is missing. The state is read from the gym's training
 * data, so updateSpeedUpState() has to be called after that data has changed.
 */
import { ItemId, LogId, TrainingSpeedUpType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { SPEED_UP_GOODS } from '#modules/TrainingGym/replay/UiSpeedUpCardCom'
import { CMD } from '#net/CMD'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

const { ITEM_SPEED_UP, VIP_SPEED_UP } = TrainingSpeedUpType
const MIN_VIP_LEVEL = 3
const FINGER_MS = 10_000

const cardCount = () => MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TRAINING_GYM_SPEED_UP)

/** The buttons for speeding up by a card and by VIP privilege. The speed changes when the server has sent the changed training. */
export class SpeedUpButtons {
  private finger: FingerTip | null = null
  private fingerTimer: TimerId = 0

  constructor(
    private readonly card: FuiButton,
    private readonly vip: FuiButton,
    private readonly gym: TrainingControler,
  ) {
    card.onClick(this.speedUpNor, this)
    vip.onClick(this.speedUpVip, this)
    for (const button of [card, vip]) showActive(button, false)
    this.updateSpeedUpCardAmount()
  }

  updateSpeedUpState(): void {
    // The marks are only switched on here; the constructor has switched both off.
    if (this.isActive(ITEM_SPEED_UP)) showActive(this.card, true)
    if (this.isActive(VIP_SPEED_UP)) showActive(this.vip, true)
  }

  updateSpeedUpCardAmount(): void {
    const count = cardCount()
    // Without cards the button shows its page for getting more and an empty title instead of a 0.
    selectPage(this.card, 'ctrlGetMore', count === 0)
    this.card.title = count ? String(count) : ''
  }

  /** Shown once for each account, when it has a card. */
  checkFingerTips(): void {
    // The count is checked first, because markFingerSeen() also sets the flag: an account without
    // cards must keep its one chance to see the hint.
    if (cardCount() === 0 || !markFingerSeen()) return
    this.finger = FingerTip.on(this.card)
    this.fingerTimer = timers.once(() => this.clearFingerTips(), FINGER_MS)
  }

  clearFingerTips(): void {
    timers.clear(this.fingerTimer)
    this.finger?.dispose()
    this.finger = null
  }

  private speedUpNor(): void {
    this.clearFingerTips()
    // A player who has tapped the button by himself doesn't need the hint later, so it counts as
    // seen.
    markFingerSeen()
    if (!this.checkUnused(ITEM_SPEED_UP)) return
    if (cardCount() === 0) {
      askSure('你当前没有加速卡\n是否立即购买?', () => StoreMgr.inst.buyItem(SPEED_UP_GOODS, false))
      return
    }
    TrainingCampHandler.instance.trainingSpeedUp(ITEM_SPEED_UP, () => Toasts.show('成功使用一张加速卡,开始加速比赛'))
    CMD.instance.operlog(LogId.Log_3518)
  }

  private speedUpVip(): void {
    if (!this.checkUnused(VIP_SPEED_UP)) return
    // A player without a noble record counts as level 0; level 3 itself is enough.
    if ((GlobalValue.userInfo.noble?.level ?? 0) >= MIN_VIP_LEVEL) TrainingCampHandler.instance.trainingSpeedUp(VIP_SPEED_UP)
    else askSure('需要VIP≥3级才可使用该功能哦\n是否前往查看？', () => ModuleMgr.openModule(UIDefine.VIP))
    // Logged for both outcomes, whereas speedUpNor() returns before its log entry when there is no
    // card.
    CMD.instance.operlog(LogId.Log_3519)
  }

  private isActive(type: TrainingSpeedUpType): boolean {
    return this.gym.trainingData.speedUp?.includes(type) ?? false
  }

  private checkUnused(type: TrainingSpeedUpType): boolean {
    // Each kind is checked by itself, so an active card speed-up doesn't block the VIP one.
    if (this.isActive(type)) Toasts.show('当前正在加速训练中')
    return !this.isActive(type)
  }
}

function showActive(button: FuiButton, isActive: boolean): void {
  button.getChild('speedUpAnim').visible = isActive
  button.getControllerAt(0)!.selectedIndex = isActive
}

/** false: it was already marked. */
function markFingerSeen(): boolean {
  if (GlobalDefine.getFrontFlag(FrontIndexDefine.speedCardFingerTips)) return false
  PlayerHandler.instance.setFrontIndex(FrontIndexDefine.speedCardFingerTips, 1)
  return true
}
