/*
 * Runs the page of a doll lottery: it lists the prizes with their chances, shows the streaks of
 * other players, and lets the player open dolls. What can be done follows from the record and the
 * number of keys, and refresh() redraws the page from both. An opening passes through the popup
 * queue, asks the server, plays the animation in another window of the same module, and then
 * queues the change to the next doll. The face on show lives in the page's controller "face" and
 * in local storage, so the next visit starts with it.
 */
import { DateUtil } from '#common/DateUtil'
import { ItemId, LogId, ShareType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { dayNumber } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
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
import { FuiTextField } from '#platform/ui/FuiTextField'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { flash } from '#widgets/effects'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { showReward } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'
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
  /**
   * Only its day is used: through that day the reward button stays visible even without a streak.
   */
  keyTime: number
  bonusPage: Bonus[]
}

interface Prize {
  bonus: Bonus
  /** In percent. */
  weight: number
}

interface DollArgs {
  draw: Prize[]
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
  private lstBanner!: FuiList
  private lstBonus!: FuiList
  private lstBonusGet!: FuiList
  private txtMonth!: FuiObject
  private txtDate!: FuiObject
  private txtTime!: FuiObject
  private txtMyKey!: FuiObject
  private txtLian!: FuiObject
  private banner!: StreakBanner
  private obtained!: RewardRow
  /** Made when it is needed first. */
  private odds: FuiComponent | null = null

  /**
   * Fills in what depends only on the arguments of the activity. The banner and the reward row
   * must exist before onStartUp() and refresh() use them.
   */
  protected override initView(): void {
    super.initView()
    const lastDay = this.typeData.getDateObj(this.args.stopRefreshDate, '-')
    this.txtMonth.text = lastDay.getMonth() + 1
    this.txtDate.text = lastDay.getDate()
    this.txtTime.text = DateUtil.millisecondsToDate(lastDay.getTime(), 'hh:mm')
    this.banner = new StreakBanner(this.lstBanner)
    this.obtained = new RewardRow(this.lstBonusGet)
    this.listPrizes()
    this.btnRate.on(FuiEvents.TOUCH_BEGIN, () => this.showOdds(true))
    // A cancelled touch is reported by an event of its own, so without TOUCH_CANCEL the odds could
    // stay on the screen.
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.btnRate.on(end, () => this.showOdds(false))
    selectPage(this.contentPane, 'face', Number(LocalStorageMgr.instance.getLocalStorage(FACE_KEY)))
  }

  private listPrizes(): void {
    fillList<Prize, FuiComponent>(this.lstBonus, 'Activity23/comItem', this.args.draw, (cell, { bonus, weight }) => {
      showReward(cell, 'box', Object.assign(RewardUtil.analysisBonus(bonus)[0], { amount: 1 }))
      cell.getChild('txtTitle').text = `${weight}%`
    })
  }

  /** The odds are shown while their button is held. */
  private showOdds(isHeld: boolean): void {
    // The panel is made at the first press and then only hidden and shown again. A release before
    // that finds none and does nothing.
    if (isHeld) this.odds ??= this.makeOdds()
    if (this.odds) this.odds.visible = isHeld
  }

  private makeOdds(): FuiComponent {
    const page = this.contentPane!
    const odds = page.addChild(this.createObject<FuiComponent>('RateUI')!)
    odds.touchable = false
    odds.setSize(page.width, page.height)
    odds.addRelation(page, 'size')
    const { oneMorePer } = this.args
    // Cuts the list at its first 0: [50, 30, 0, 0] gives [50, 30]. The 0 added for the search
    // covers a list without one, where indexOf() would give -1 and slice() would drop the last
    // chance.
    const chances = oneMorePer.slice(0, [...oneMorePer, 0].indexOf(0))
    fillList<number, FuiComponent>(odds.getChild('lstRate'), 'Activity23/RateItem', chances, (row, chance, index) => {
      // The texts are found by their order in the row: the first takes the label, the second the
      // chance.
      const [what, percent] = row.children.filter((child) => child instanceof FuiTextField)
      what.text = `开启${index + 1}次概率:`
      percent.text = `${chance}%`
    })
    return odds
  }

  override onStartUp(): void {
    this.ignoresTaps = false
    this.comLian.visible = true
    this.comBomb.visible = false
    selectPage(this.contentPane, 'page', 0)
    this.banner.show([])
    void this.fetchStreaks()
    super.onStartUp()
  }

  private async fetchStreaks(): Promise<void> {
    const { data } = await this.request<{ arr?: Streak[] }>('getCommData', {})
    // The page may have closed during the request. An answer without a list passes undefined, with
    // which show() starts the present lines anew and doesn't empty the banner.
    if (!this.isDisposed) this.banner.show(data?.arr)
  }

  override onFrame(dt: number): void {
    super.onFrame(dt)
    this.banner.step(dt)
  }

  /**
   * Keys are items and not part of the record, so a change of items must redraw the page as well.
   */
  $ITEM_DATA_UPDATE = this.refreshIfShown

  private get keys(): number {
    return MVCMgr.itemProxy.getItemTotalAmount(ItemId.TAOWA_KEY)
  }

  private get hasBought(): boolean {
    return (this.record.buyGiftCnt ?? 0) >= 1
  }

  /**
   * A ready doll comes first, even if no openings are left. Without keys the page is done only
   * when the gift has been bought too: 3 openings, 0 keys and no purchase give NEEDS_KEY; with the
   * purchase made and still 0 keys it is DONE.
   */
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
    // Without the button the page falls back to the one that onStartUp() chooses.
    if (!this.btnBonusGet.visible) selectPage(this.contentPane, 'page', 0)
    if (bonusPage) this.obtained.show(bonusPage.flatMap((bonus) => RewardUtil.analysisBonus(bonus)))
  }

  /**
   * Also the way out of onBtnOpen() when there is neither a ready doll nor a key.
   */
  @Click('btnGift')
  onBtnGift(): void {
    if (this.hasBought) Toasts.show('每天只能购买1次礼包，今天已购买哦！')
    else this.moduleMediator.openModuleWindow(Activity23GiftWindow, 'GiftUI')
  }

  /**
   * The checks go from the end of the activity over the missing key to an opening that is still
   * running; only then does a doll enter the popup queue. The tap is logged first, whatever comes
   * of it.
   */
  @Click('btnOpen')
  onBtnOpen(): void {
    CMD.instance.operlog(LogId.Log_2805)
    if (this.typeData.isExpired) showAlert('活动已结束，感谢您的参与', reopenCenter)
    else if (!this.record.canOpen && this.keys === 0) this.onBtnGift()
    else if (!this.isUnderWay('open')) this.playInPopupQueue(() => this.openDoll())
  }

  private async openDoll(): Promise<void> {
    this.comLian.visible = false
    // The second of two quick taps would open the next doll, for a key.
    const reply = await this.guarded('open', () => this.request<{ commData?: Streak[] }>('open'))
    if (!reply || !this.onStage) return
    // A refused opening plays no animation, so the streak that was hidden above comes back at
    // once.
    if (!isAccepted(reply)) {
      this.comLian.visible = true
      return
    }
    this.banner.show(reply.data?.commData)
    // otherFace() never returns the face it is given: from 3 it gives 0, 1 or 2. So the doll
    // inside always looks different.
    const start = this.getController('face').selectedIndex
    const end = otherFace(start)
    // While the animation's window is being made, another window of this module would cancel it.
    this.ignoresTaps = true
    // With type 1 the mediator opens only the animation's window, which calls cb after 3 seconds
    // and so ends the wait.
    await new Promise<void>((cb) => ModuleMgr.openModule(UIDefine.Activity23, false, { type: 1, start, end, cb }))
    if (this.isDisposed) return
    this.ignoresTaps = false
    // Waits in the popup queue behind the rewards that have arrived meanwhile.
    this.playInPopupQueue(async () => this.showNextDoll(end))
  }

  /**
   * The face is changed and saved only after the animation. The streak's own animation and sound
   * are left out when the count is 0 or missing.
   */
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
  // Has to be read before the module is closed, since it is taken from the opened one.
  const moduleType = ModuleMgr.getOpenedModule(UIDefine.ActivityCenter)?.startUpParams?.moduleType
  ModuleMgr.closeModule(UIDefine.ActivityCenter)
  timers.once(() => ModuleMgr.openModule(UIDefine.ActivityCenter, true, { moduleType }))
}
