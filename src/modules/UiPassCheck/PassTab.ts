import type { LogId, PassCheckTabType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { PassCheckEvent } from '#modules/UiPassCheck/PassCheckDefine'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import type { PassExpCom } from '#modules/UiPassCheck/PassExpCom'
import { CMD } from '#net/CMD'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Passed to a tab when it is shown. Only the reward track uses it. */
export interface TabOpening {
  openLevel: number
  isFirst: boolean
}

/** A page of the pass's window. It is built once; `updateData` reads all data again. */
export abstract class PassTab extends MyFuiComponent {
  /** Called each time the tab is shown. */
  setData(_opening: TabOpening): void {
    this.updateData(false)
  }

  /** Called when the pass or the bag has changed. `isUnlocking`: the player has just got the advanced pass, so the locks open. */
  abstract updateData(isUnlocking: boolean): void

  /** Called when the module closes. */
  resetUI(): void {}

  protected showLevel(hasBackground = true): void {
    this.getChild<PassExpCom>('levelCom').setExpData(hasBackground)
  }

  /** In our own package these tabs tell it too. */
  protected showSeasonTime(): void {
    const words = this.findChild('txtSeasonTime')
    if (words) words.text = PassCheckModel.inst.season?.seasonTime ?? ''
  }

  protected sendRequest(logId: LogId, event: keyof typeof PassCheckEvent, body?: { type: PassCheckTabType }): void {
    CMD.instance.operlog(logId)
    PassCheckDefine.bus.dispatchEvent(event, body)
  }
}
