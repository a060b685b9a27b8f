import { Click } from '#framework/module/bindings'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import type { ShownBox } from '#modules/Box/boxRules'
import { boxAt, countdownText, hasBoxUnlocking, slotOf, speedUpText, stateOf } from '#modules/Box/boxRules'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { BoxHandler } from '#session/handlers/BoxHandler'
import type { Code } from '#session/handlers/replies'
import type { BoxTypeData } from '#tables/readers/BoxConfig'
import { BoxConfig, secondsToWait } from '#tables/readers/BoxConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { selectPage } from '#widgets/selectPage'

/** Pages of "status". */
export enum Status {
  WAITING,
  STARTABLE,
  UNLOCKING,
  UNLOCKED,
}

export const BOOK_CHANCE_TEXT = '有概率获得经验书'

const STATUS_TEXTS: Partial<Record<Status, string>> = { [Status.WAITING]: '另一个宝箱正在解锁中', [Status.UNLOCKED]: '已解锁' }

function statusOf(box: BoxInfo): Status {
  const state = stateOf(box)
  if (state !== BoxState.WAITING) return state === BoxState.READY ? Status.UNLOCKED : Status.UNLOCKING
  if (!hasBoxUnlocking()) return Status.STARTABLE
  return BoxConfig.getUnlockSmoney(box) <= 0 ? Status.UNLOCKED : Status.WAITING
}

/** What the two windows of one box have in common: its status, its countdown, unlocking and opening it. */
export abstract class SingleBoxWindow extends DialogWindow {
  pos = 0
  protected store: number | undefined = undefined
  protected status = Status.WAITING
  protected btnAD!: FuiButton
  protected btnBuyUnlock!: FuiButton
  protected btnUnlock!: FuiButton

  private labTime!: FuiObject
  private shownSeconds = Number.NaN
  /** true from a request until it is refused or the boxes have changed. */
  private isBusy = false

  /** The component with the controllers "status" and "ad". */
  protected abstract get pages(): FuiComponent
  protected abstract describe(row: BoxTypeData): void
  protected abstract showPrice(box: BoxInfo): void
  protected abstract watchAd(): void
  protected abstract buy(box: BoxInfo): void

  override onStartUp(box: ShownBox): void {
    this.pos = slotOf(box)
    this.store = box.store
    this.isBusy = false
    const row = BoxConfig.inst.getTypeData(box.id)
    if (row) this.describe(row)
    this.setStatus(statusOf(box))
    this.showPrice(box)
    this.shownSeconds = Number.NaN
  }

  private setStatus(status: Status): void {
    this.status = status
    this.labTime.text = STATUS_TEXTS[status] ?? ''
    selectPage(this.pages, 'status', status)
  }

  override onFrame(): void {
    if (this.status !== Status.UNLOCKING) return
    const box = boxAt(this.pos)
    if (!box || stateOf(box) === BoxState.READY) {
      this.setStatus(Status.UNLOCKED)
      return
    }
    const seconds = secondsToWait(box)
    if (seconds === this.shownSeconds) return
    this.shownSeconds = seconds
    this.labTime.text = countdownText(seconds)
    this.btnAD.title = speedUpText(seconds)
    this.showPrice(box)
  }

  /** The price depends on how many tickets and how much money the player has. */
  onBalanceChanged(): void {
    const box = boxAt(this.pos)
    if (box) this.showPrice(box)
  }

  $ITEM_DATA_UPDATE = this.onBalanceChanged
  $USER_DATA_smoney = this.onBalanceChanged

  $USER_DATA_boxList(): void {
    this.isBusy = false
  }

  /** The box may have been started or opened while the connection was lost. */
  $CLIENT_POMELO_RECONET_SUCCESS(): void {
    const box = boxAt(this.pos)
    if (box) this.onStartUp({ ...box, pos: this.pos, store: this.store })
    else this.closeWindow()
  }

  /** true if the server has accepted and the window isn't disposed. */
  protected async request(send: (handler: BoxHandler) => Promise<Code>): Promise<boolean> {
    this.isBusy = true
    const isSameOpening = this.rememberOpening()
    const isDone = await isAccepted(send(BoxHandler.instance))
    if (!isDone && isSameOpening()) this.isBusy = false
    return isDone && !this.isDisposed
  }

  protected pay(): void {
    this.request((handler) => handler.multiplePay(this.pos, this.store))
  }

  protected open(): void {
    this.request((handler) => handler.openBox(this.pos, this.store))
  }

  /** Calls `act` unless the box is gone or a request is under way. */
  private withBox(act: (box: BoxInfo) => unknown): void {
    const box = boxAt(this.pos)
    if (box && !this.isBusy) act(box)
  }

  @Click('btnUnlock')
  onUnlock(): void {
    this.withBox(async () => {
      const isSameOpening = this.rememberOpening()
      if (this.status !== Status.STARTABLE || !(await this.request((handler) => handler.unlockBox(this.pos)))) return
      Toasts.show('宝箱正在解锁中')
      if (isSameOpening()) this.closeWindow()
    })
  }

  @Click('btnOpen')
  onOpen(): void {
    this.withBox((box) => (stateOf(box) === BoxState.READY ? this.open() : showAlert('倒计时未结束')))
  }

  @Click('btnAD')
  onAd(): void {
    this.withBox(() => this.watchAd())
  }

  @Click('btnBuyUnlock')
  onBuy(): void {
    this.withBox((box) => this.buy(box))
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
