/*
 * Shows how many greetings have been shared, copies a greeting for the player to send, and asks
 * the server for the red packet. `refresh` draws the page from the activity's record and its table
 * arguments.
 */
import { hasBit } from '#common/CBitOperation'
import { DebugValue } from '#common/DebugValue'
import { dayNumber, monthAndDay } from '#common/serverDays'
import { Click } from '#framework/module/bindings'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { selectPage } from '#widgets/selectPage'

interface Blessings {
  /** A key for each greeting. */
  shareInfo: object
  index: number
}

/** Bit of `index`. */
const PACKET_TAKEN = 1

/** Greetings for friends, and a red packet from New Year's Day on. The texts of `redPacketTime` begin with yyyyMMdd. */
export class BlessNewYearWindow extends ActivityPage<Blessings, { shareCnt: number; redPacketTime: (string | number)[] }> {
  private txtProgress!: FuiObject
  private btnReset!: FuiObject

  protected override initView(): void {
    super.initView()
    // Only debug sessions see the button that resets the data.
    this.btnReset.visible = DebugValue.isDebug
  }

  protected refresh(): void {
    const { shareInfo = {}, index } = this.record
    // Counts keys, not values: three of them with a `shareCnt` of 5 read `进度：3/5`.
    this.txtProgress.text = `进度：${Object.keys(shareInfo).filter(Boolean).length}/${this.args.shareCnt}`
    selectPage(this.contentPane, 'hasGetC', hasBit(index, PACKET_TAKEN))
  }

  @Click('btnGetRed')
  onClickGetRed(): void {
    // The first eight characters make one number, which compares in calendar order.
    const firstDay = Number(String(this.args.redPacketTime[0]).slice(0, 8))
    // On the first day itself the numbers are equal, so the request is sent.
    if (dayNumber() < firstDay) Toasts.show(`${monthAndDay(firstDay)}大年初一记得来领红包哦！`)
    else this.send('redPacket')
  }

  @Click('btnCopyWord')
  onClickCopyWord(): void {
    copyAndTell('新年快乐', '复制成功，在与好友聊天窗里长按输入栏并粘贴发送给Ta吧！')
  }

  @Click('btnReset')
  onClickReset(): void {
    this.send('resetData')
  }
}
