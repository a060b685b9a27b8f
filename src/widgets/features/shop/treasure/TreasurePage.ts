/*
 * Runs the lucky draw page: a prize list with a preview, two draw buttons, the luck bar, the
 * weekly progress and the banner of wins. New user data reaches the widgets through updateData,
 * either at once or after a discount animation, while onFrame keeps the clocks and the banner
 * going. A tap goes through luckDraw, which queues the draw; the book animation follows, then a
 * popup entry that shows the result here. Since that queue can outlast the page, the delayed
 * callbacks check isDisposed. Subclasses supply the windows and animations.
 */
import { DateUtil } from '#common/DateUtil'
import { LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { Treasure } from '#models/vo/userRecords'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { CommConfig } from '#tables/readers/CommConfig'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'
import { TreasureConfig } from '#tables/readers/TreasureConfig'
import { TreasureWelfareConfig } from '#tables/readers/TreasureWelfareConfig'
import { CountdownText } from '#widgets/features/CountdownText'
import { queuePopup } from '#widgets/features/queuePopup'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'
import { DrawButton } from '#widgets/features/shop/treasure/DrawButton'
import { canDraw, isDrawing, offerStars, queueDraw } from '#widgets/features/shop/treasure/draws'
import { PrizePreview } from '#widgets/features/shop/treasure/PrizePreview'
import { PrizeType } from '#widgets/features/shop/treasure/prizes'
import type { StorePoolItem } from '#widgets/features/shop/treasure/StorePoolItem'
import { DrawKind, discountOf, TimeUnit, timeToNewWeek, treasure } from '#widgets/features/shop/treasure/treasureRules'
import { WinBanner } from '#widgets/features/shop/treasure/WinBanner'
import { selectPage } from '#widgets/selectPage'

/**
 * The position ties things together: entry 0 belongs to btnOpen1, txtZheTime1, zhe1 and txtZhe1,
 * entry 1 to those ending in 2.
 */
const KINDS = [DrawKind.One, DrawKind.Five]
/** From this many draws on, the week's end is no longer counted down. */
const ENOUGH_DRAWS = 20
/** The row of the exchange that opens from the picture of the stones. */
const STONE_ROW = 1

/** The lucky draw. Each store opens the windows and animations around it in its own way. */
export abstract class TreasurePage extends MyFuiComponent {
  private lstPool!: FuiList
  private bannerList!: FuiList
  private ldrItem!: FuiLoader
  private progLuck!: FuiProgressBar
  private txtLuck1!: FuiObject
  private txtLuck2!: FuiObject
  private btnOpen1!: FuiButton
  private btnOpen2!: FuiButton
  private txtZheTime1!: FuiObject
  private txtZheTime2!: FuiObject
  private btnFL!: FuiButton
  private grpFLText!: FuiObject
  private txtFL1!: FuiObject
  private txtFL2!: FuiObject
  private txtDay!: FuiObject
  protected preview!: PrizePreview
  private banner!: WinBanner
  private buttons!: DrawButton[]
  private countdowns!: CountdownText[]
  private prizes: TreasureTypeData[] = []
  private curSel = -1
  /** The discounts that were shown to the player already. */
  private oldDis: Treasure['dis'] = undefined
  /**
   * Server second for which updateTime last ran; 0 makes the first frame write the text.
   */
  private shownSecond = 0

  abstract openExchange(id?: number): void
  /** `draws`: how many the player wanted to pay for. */
  abstract openStarBag(draws?: number): void
  protected abstract openRewards(): void
  protected abstract openHelp(): void
  /** Both are a `QueuedAnimation`. */
  protected abstract playBook(cookie: number, cb?: () => void): void
  protected abstract playDiscount(cookie: number, cb: () => void): void

  override onConstruct(): void {
    super.onConstruct()
    this.preview = new PrizePreview(this.ldrItem, this.packageItem!.owner.name)
    this.banner = new WinBanner(this.bannerList)
    this.buttons = [this.btnOpen1, this.btnOpen2].map((button, i) => new DrawButton(button, KINDS[i], this.getController(`zhe${i + 1}`), `txtZhe${i + 1}`))
    const timeLeft = (seconds: number) => (seconds > 0 ? DateUtil.formatTime(seconds, 3, true) : '')
    this.countdowns = [this.txtZheTime1, this.txtZheTime2].map((field) => new CountdownText(field, timeLeft))
    this.lstPool.setVirtual()
    this.lstPool.itemRenderer = (index, cell: StorePoolItem) => cell.setData(this.prizes[index])
    this.lstPool.onItemClick(() => this.selectItem(this.lstPool.selectedIndex))
    // Discounts that exist already count as shown; only later ones are announced.
    this.saveShownDiscounts()
  }

  // --- the pool

  /** Fills the list of prizes. Selects the prize `selID`, else the first. The banner is fetched unless that prize was found. */
  onTeamPageChange(selID = 0): void {
    this.prizes = TreasureConfig.inst.getList()
    this.lstPool.numItems = this.prizes.length
    const index = selID ? this.prizes.findIndex(({ id }) => id === selID) : 0
    // Forced, because the rows were just replaced and the same index may now hold another prize.
    this.selectItem(index, true)
    // getBro replaces all lines of the banner, so it is held back while a draw is pending.
    if ((!selID || index < 0) && !isDrawing()) void this.banner.getBro()
  }

  private selectItem(index: number, force = false): void {
    const prize = this.prizes[index]
    // A missing row, such as index -1 from a failed search, keeps the old selection. A repeated
    // tap on the same row is skipped unless forced.
    if (!prize || (index === this.curSel && !force)) return
    this.curSel = index
    this.lstPool.selectedIndex = index
    this.showPrize(prize)
  }

  protected showPrize(prize: TreasureTypeData): void {
    const view = this.preview.show(prize)
    if (!view || prize.type !== PrizeType.Stone) return
    selectPage(view, 'look', !MVCMgr.roleProxy.hasRole(Number(prize.bigRes)))
    view.getChild('btnLook').onClick(() => this.openExchange(STONE_ROW))
  }

  onRoleAdded(): void {
    // The index is unchanged but the preview depends on the roles owned, so the selection is
    // forced to be shown again.
    this.selectItem(this.curSel, true)
  }

  /** The exchange gives prizes of the pool too. */
  updateOwned(): void {
    this.lstPool.refresh()
  }

  // --- prices, luck and the week

  updateData(): void {
    const { luckyValue, weekTimes } = treasure()
    const mostLuck: number = CommConfig.inst.getTypeData('treasureMaxLuckyValue')?.value
    // Takes the first row above the count, so the rows must be in ascending order for this to be
    // the next box. With boxes at 5, 10 and 20, 7 draws give the 10 and 10 draws give the 20; from
    // 20 on there is none and the group is hidden.
    const nextBox = TreasureWelfareConfig.inst.dicList.find((box) => box.weekTimes > weekTimes)
    this.lstPool.refresh()
    this.txtLuck1.text = luckyValue
    this.txtLuck2.text = mostLuck
    this.progLuck.value = (100 * luckyValue) / mostLuck
    for (const button of this.buttons) button.update()
    this.grpFLText.visible = !!nextBox
    this.txtFL1.text = weekTimes
    this.txtFL2.text = nextBox?.weekTimes
  }

  /** A new discount is announced before the buttons show it. */
  onUserDataUpdate({ data }: UserUpdate): void {
    if (!data?.treasure) return
    // A discount is new if its time differs from the saved one. One that has disappeared is no
    // news, so its update goes straight to the buttons.
    const hasNews = KINDS.some((kind) => discountOf(kind) && discountOf(kind)?.time !== this.oldDis?.[kind]?.time)
    const update = () => {
      if (!this.isDisposed) this.updateData()
    }
    // Saved now, because another update may come before the animation's turn and would announce the same discount again.
    this.saveShownDiscounts()
    if (hasNews) MVCMgr.delayProxy.addDelayHandler((cookie) => this.playDiscount(cookie, update))
    else update()
  }

  private saveShownDiscounts(): void {
    // A copy, because comparing with the live object itself could hide changes made to it in
    // place.
    this.oldDis = structuredClone(treasure().dis)
  }

  override onFrame(seconds: number): void {
    this.banner.onFrame(seconds)
    for (let i = 0; i < KINDS.length; i++) {
      const discount = GlobalValue.userInfo.treasure?.dis?.[KINDS[i]]
      this.countdowns[i].update(discount?.time ?? 0)
      this.buttons[i].removeEndedDiscount()
    }
    const second = ServerTime.instance.getTimeStampSeconds()
    // Frames come far more often than seconds change, so the week's text is written once a second.
    if (second !== this.shownSecond) this.updateTime()
    this.shownSecond = second
  }

  /** Writes a letter for the unit, which the text's font draws as a word. */
  private updateTime(): void {
    const [amount, unit] = timeToNewWeek(ServerTime.instance.getServerDate())
    selectPage(this.btnFL, 'showDay', treasure().weekTimes < ENOUGH_DRAWS)
    this.txtDay.text = `${amount}${TimeUnit[unit]}`
  }

  // --- drawing

  @Click('btnOpen1')
  onOpen1(): void {
    this.luckDraw(this.buttons[0], LogId.Log_3431, 1)
  }

  @Click('btnOpen2')
  onOpen2(): void {
    this.luckDraw(this.buttons[1], LogId.Log_3432, 5)
  }

  private luckDraw({ offer }: DrawButton, logId: LogId, draws: number): void {
    // Tested before the log, so ignored taps leave no entry.
    if (isDrawing()) return
    CMD.instance.operlog(logId)
    // Too few stars end the attempt: nothing is queued, and if the player agrees, the star bag
    // opens for the wanted number of draws.
    if (!canDraw(offer)) {
      offerStars(() => this.openStarBag(draws))
      return
    }
    // Queued behind the popups of the prizes.
    const drawn = (prizeIDs: number[]) =>
      queuePopup(() => {
        if (!this.isDisposed) this.showDrawResult(prizeIDs)
      })
    // The cookie lets the book animation hold the draw's place in the queue; if it plays to its
    // end, drawn gets the won ids and lines up the result.
    queueDraw(offer, (cookie, cb) => this.playBook(cookie, cb), drawn)
  }

  private showDrawResult(prizeIDs: readonly number[]): void {
    // Read after the draw: a luck value of 0 plays full, any other value grow.
    this.progLuck.getTransition(treasure().luckyValue === 0 ? 'full' : 'grow').play()
    // Ids without a row are dropped and repeats are kept: with rows 3 and 4, the ids 3, 3, 9 give
    // prize 3 twice.
    this.banner.setbonus(prizeIDs.flatMap((id) => this.prizes.find((prize) => prize.id === id) ?? []))
  }

  // --- the windows around it

  @Click('btnShop')
  onShop(): void {
    CMD.instance.operlog(LogId.Log_3428)
    this.openExchange()
  }

  @Click('btnGift')
  onGift(): void {
    CMD.instance.operlog(LogId.Log_3429)
    this.openStarBag()
  }

  @Click('btnFL')
  onRewards(): void {
    CMD.instance.operlog(LogId.Log_3430)
    this.openRewards()
  }

  @Click('btnHelp')
  onHelp(): void {
    CMD.instance.operlog(LogId.Log_3433)
    this.openHelp()
  }

  override dispose(): void {
    // onConstruct creates the preview, so it may be missing if disposal comes earlier.
    this.preview?.clear()
    super.dispose()
  }
}
