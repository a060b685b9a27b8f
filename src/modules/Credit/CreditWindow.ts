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

  private _endTime = 0
  private _score: CreditMainWin | undefined
  private _notice: CreditTipsWin | undefined

  override onStartUp(params?: CreditParams): void {
    this._endTime = params?.endTime ?? 0
  }

  override show(): void {
    super.show()
    if (this._endTime) this._showNotice()
    else this._showScore()
  }

  private _showScore(): void {
    this._score ??= new CreditMainWin()
    this._score.setCreditData()
    this._score.show()
  }

  private _showNotice(): void {
    if (!this._notice) {
      this._notice = new CreditTipsWin()
      this._notice.on(CreditTipsWin.OPEN_CREDIT, () => this._showScore())
    }
    this._notice.show()
    this._notice.setData(this._endTime)
  }

  private _disposeChildWindows(): void {
    this._score?.dispose()
    this._notice?.dispose()
    this._score = this._notice = undefined
  }

  override onHide(): void {
    super.onHide()
    this._disposeChildWindows()
  }

  override dispose(): void {
    this._disposeChildWindows()
    super.dispose()
  }
}
