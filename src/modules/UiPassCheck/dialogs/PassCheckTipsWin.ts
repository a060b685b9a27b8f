import { LogId } from '#common/define/Enums'
import { PassDialog } from '#modules/UiPassCheck/dialogs/PassDialog'

/** The rules. The text is part of the package item. */
export class PassCheckTipsWin extends PassDialog {
  protected override frameOptions = { showClose: true }
  protected override readonly closeLog = LogId.Log_3603
}
