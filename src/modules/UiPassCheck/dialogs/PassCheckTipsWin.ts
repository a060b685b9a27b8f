import { LogId } from '#common/define/Enums'
import { PassDialog } from '#modules/UiPassCheck/dialogs/PassDialog'

/** The rules; their words are the package's. */
export class PassCheckTipsWin extends PassDialog {
  protected override readonly closeLog = LogId.Log_3603
}
