import { CallBackVo } from '#common/CallBackVo'
import { DateUtil } from '#common/DateUtil'
import { AlertBtnType, ItemId, LogId, ShareType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { dayNumber } from '#models/activity/activityStates'
import { Activity23GiftWindow } from '#modules/Activity23/Activity23GiftWindow'
import { otherFace } from '#modules/Activity23/Activity23OpenWindow'
import type { Streak } from '#modules/Activity23/StreakBanner'
import { StreakBanner } from '#modules/Activity23/StreakBanner'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { flash } from '#widgets/features/activity/flash'
import { pointAt } from '#widgets/features/activity/pageContract'
import { offerToWorldChat } from '#widgets/features/profile/offerCard'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

interface Dolls {
  /** 1: a doll is ready and needs no key. */
  canOpen: number
  /** Openings that are left today. */
  dayCnt: number
  buyGiftCnt: number
  /** The streak: how often the last doll has opened. */
  gameCnt: number
  keyTime: number
  bonusPage: Bonus[]
}

interface DollArgs {
  draw: { bonus: Bonus; weight: number }[]
  /** The chance of one more opening, in percent, by the length of the streak. A 0 ends the list. */
  oneMorePer: number[]
  stopRefreshDate: string
}

/** Pages of the controller "state". */
enum DollState {
  NEEDS_KEY,
  READY,
  DONE,
}

const FACE_KEY = 'Activity23FaceIdx'

/** The lottery of the nesting dolls. */
export class Activity23Window extends ActivityPage<Dolls, DollArgs> {
  private btnOpen!: FuiObject
  private btnGift!: FuiComponent
  private btnRate!: FuiObject
  private btnBonusGet!: FuiObject
  private comLian!: FuiComponent
  private comBomb!: FuiComponent
  private comRate!: FuiObject
  private lstBanner!: FuiList
  private lstBonus!: FuiList
  private lstBonusGet!: FuiList
  private lstRate!: FuiList
  private txtMonth!: FuiObject
  private txtDate!: FuiObject
  private txtTime!: FuiObject
  private txtMyKey!: FuiObject
  private txtLian!: FuiObject
  private banner!: StreakBanner
  private obtained!: RewardRow
  /** From a tap until its doll has opened: a second tap meanwhile would spend another key. */
  private isOpening = false

  protected override initView(): void {
    super.initView()
    const lastDay = this.typeData.getDateObj(this.args.stopRefreshDate, '-')
    this.txtMonth.text = lastDay.getMonth() + 1
    this.txtDate.text = lastDay.getDate()
    this.txtTime.text = DateUtil.millisecondsToDate(lastDay.getTime(), 'hh:mm')
    this.banner = new StreakBanner(this.lstBanner)
    this.obtained = new RewardRow(this.lstBonusGet)
    this.listPrizes()
    this.listOdds()
    selectPage(this.contentPane, 'face', Number(LocalStorageMgr.instance.getLocalStorage(FACE_KEY)))
  }

  private listPrizes(): void {
    const { draw } = this.args
    new RewardRow(this.lstBonus).show(draw.map(({ bonus }) => Object.assign(RewardUtil.analysisBonus(bonus)[0], { amount: 1 })))
    for (const [i, cell] of this.lstBonus.children.entries()) (cell as FuiComponent).getChild('txtTitle').text = `${draw[i].weight}%`
  }

  /** The odds are shown while their button is held. */
  private listOdds(): void {
    const { oneMorePer } = this.args
    this.lstRate.itemRenderer = (index, line) => {
      const [what, chance] = (line as FuiComponent).children
      what.text = `开启${index + 1}次概率:`
      chance.text = `${oneMorePer[index]}%`
    }
    this.lstRate.numItems = [...oneMorePer, 0].indexOf(0)
    this.btnRate.on(FuiEvents.TOUCH_BEGIN, () => (this.comRate.visible = true))
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.btnRate.on(end, () => (this.comRate.visible = false))
  }

  override onStartUp(): void {
    this.isOpening = false
    this.comLian.visible = true
    this.comBomb.visible = false
    selectPage(this.contentPane, 'page', 0)
    this.banner.show([])
    void this.fetchStreaks()
    super.onStartUp()
  }

  private async fetchStreaks(): Promise<void> {
    const { data } = await this.request<{ arr?: Streak[] }>('getCommData', {})
    if (!this.isDisposed) this.banner.show(data?.arr)
  }

  override onFrame(dt: number): void {
    super.onFrame(dt)
    this.banner.step(dt)
  }

  $ITEM_DATA_UPDATE = this.refreshIfShown

  private get keys(): number {
    return MVCMgr.itemProxy.getItemTotalAmount(ItemId.TAOWA_KEY)
  }

  private get hasBought(): boolean {
    return (this.record.buyGiftCnt ?? 0) >= 1
  }

  private get state(): DollState {
    const { canOpen, dayCnt } = this.record
    if (canOpen) return DollState.READY
    return dayCnt === 0 || (this.keys === 0 && this.hasBought) ? DollState.DONE : DollState.NEEDS_KEY
  }

  protected refresh(): void {
    const { gameCnt = 0, keyTime, bonusPage } = this.record
    this.btnGift.visible = MVCMgr.activityProxy.getActivity23CanBuyCount() > 0
    selectPage(this.btnGift, 'hasBuy', this.hasBought)
    this.txtMyKey.text = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TAOWA_KEY)
    // The font draws the letter as the word for a streak.
    this.txtLian.text = `${gameCnt}l`
    selectPage(this.contentPane, 'lian', gameCnt >= 1)
    selectPage(this.contentPane, 'state', this.state)
    this.btnOpen.enabled = this.state !== DollState.DONE
    pointAt(this.btnOpen, this.state === DollState.READY)
    this.btnBonusGet.visible = gameCnt >= 1 || (!!keyTime && dayNumber(DateUtil.stampToDate(keyTime)) >= dayNumber())
    if (!this.btnBonusGet.visible) selectPage(this.contentPane, 'page', 0)
    if (bonusPage) this.obtained.show(bonusPage.flatMap((bonus) => RewardUtil.analysisBonus(bonus)))
  }

  @Click('btnGift')
  onBtnGift(): void {
    if (this.hasBought) Toasts.show('每天只能购买1次礼包，今天已购买哦！')
    else this.moduleMediator.openModuleWindow(Activity23GiftWindow, 'GiftUI')
  }

  @Click('btnOpen')
  onBtnOpen(): void {
    CMD.instance.operlog(LogId.Log_2805)
    if (this.typeData.isExpired) GameTextTipsMgr.getInstance().createAlert('活动已结束，感谢您的参与', AlertBtnType.SURE, new CallBackVo(reopenCenter))
    else if (!this.record.canOpen && this.keys === 0) this.onBtnGift()
    else if (!this.isOpening) {
      this.isOpening = true
      this.playInPopupQueue(() => this.openDoll().finally(() => (this.isOpening = false)))
    }
  }

  private async openDoll(): Promise<void> {
    this.comLian.visible = false
    const reply = await this.request<{ commData?: Streak[] }>('open')
    if (!this.onStage) return
    if (!isAccepted(reply)) {
      this.comLian.visible = true
      return
    }
    this.banner.show(reply.data?.commData)
    const start = this.getController('face').selectedIndex
    const end = otherFace(start)
    await new Promise<void>((cb) => ModuleMgr.openModule(UIDefine.Activity23, false, { type: 1, start, end, cb }))
    // Waits in the popup queue behind the rewards that have arrived meanwhile.
    this.playInPopupQueue(async () => this.showNextDoll(end))
  }

  private showNextDoll(face: number): void {
    selectPage(this.contentPane, 'face', face)
    LocalStorageMgr.instance.setLocalStorage(FACE_KEY, face)
    this.comLian.visible = true
    flash(this.comBomb)
    if (!this.record.gameCnt) return
    this.comLian.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.DOLL_STREAK)
  }

  @Click('btnShare')
  onClickShare(): void {
    const { activityId: activityID } = this
    const cnt = this.record.gameCnt ?? 0
    offerToWorldChat({
      cardName: `套娃连开${cnt}次`,
      inputText: `[套娃：${cnt}连]`,
      card: { shareType: ShareType.ACTIVITY, activityID, actData: { title: '我再妙趣套娃活动', cnt } },
      modulesToClose: [UIDefine.ActivityCenter],
      chatParams: { activityID, lianCnt: cnt },
    })
  }
}

/** Opens the center anew, so that it lists the activities that are left. */
function reopenCenter(): void {
  const moduleType = ModuleMgr.getOpenedModule(UIDefine.ActivityCenter)?.startUpParams?.moduleType
  ModuleMgr.closeModule(UIDefine.ActivityCenter)
  timers.once(() => ModuleMgr.openModule(UIDefine.ActivityCenter, true, { moduleType }))
}
