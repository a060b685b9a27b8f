import { ModuleWindow } from '#framework/module/ModuleWindow'
import { CreditMainWin } from '#modules/Credit/CreditMainWin'
import { CreditTipsWin } from '#modules/Credit/CreditTipsWin'

export interface CreditParams {
  /** End of a ban from matching, in seconds; without one the score is shown. */
  endTime?: number
}

/** Shows nothing itself: it owns the score window and the ban notice. */
export class CreditWindow extends ModuleWindow {
  override showModal = false

  private endTime = 0
  private score: CreditMainWin | undefined
  private notice: CreditTipsWin | undefined

  override onStartUp(params?: CreditParams): void {
    this.endTime = params?.endTime ?? 0
  }

  override show(): void {
    super.show()
    if (this.endTime) this.showNotice()
    else this.showScore()
  }

  private showScore(): void {
    this.score ??= new CreditMainWin()
    this.score.setCreditData()
    this.score.show()
  }

  private showNotice(): void {
    if (!this.notice) {
      this.notice = new CreditTipsWin()
      this.notice.on(CreditTipsWin.OPEN_CREDIT, () => this.showScore())
    }
    this.notice.show()
    this.notice.setData(this.endTime)
  }

  private disposeChildWindows(): void {
    this.score?.dispose()
    this.notice?.dispose()
    this.score = this.notice = undefined
  }

  override onHide(): void {
    super.onHide()
    this.disposeChildWindows()
  }

  override dispose(): void {
    this.disposeChildWindows()
    super.dispose()
  }
}
