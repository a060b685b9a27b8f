import type { LogId, PassCheckTabType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { PassCheckEvent } from '#modules/UiPassCheck/PassCheckDefine'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import type { PassExpCom } from '#modules/UiPassCheck/PassExpCom'
import { CMD } from '#net/CMD'

/** What a tab is shown with. Only the reward track reads it. */
export interface TabOpening {
  openLevel: number
  isFirst: boolean
}

/** A page of the pass's window. It is built once, and reads everything anew when it is told to. */
export abstract class PassTab extends MyFuiComponent {
  /** Each time it is shown. */
  setData(_opening: TabOpening): void {
    this.updateData(false)
  }

  /** The pass or the bag has changed. `isUnlocking`: the advanced pass has just been celebrated. */
  abstract updateData(isUnlocking: boolean): void

  /** The module closes. */
  resetUI(): void {}

  protected showLevel(hasGround = true): void {
    this.getChild<PassExpCom>('levelCom').setExpData(hasGround)
  }

  protected ask(logId: LogId, event: keyof typeof PassCheckEvent, body?: { type: PassCheckTabType }): void {
    CMD.instance.operlog(logId)
    PassCheckDefine.bus.dispatchEvent(event, body)
  }
}
