/*
 * Shows the group number from the configuration in a label and copies the same number when btnCopy
 * is clicked.
 */
import { Click } from '#framework/module/bindings'
import { copyAndTell } from '#framework/ui/copyAndTell'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** An invitation into the players' group. */
export class AssemblyOrderWindow extends ActivityPage {
  private labQun!: FuiTextField

  protected refresh(): void {
    // A missing number leaves the variable empty.
    this.labQun.setVar('group', QQGroupConfig.inst.qqGroup ?? '').flushVars()
  }

  @Click('btnCopy')
  onCopy(): void {
    copyAndTell(QQGroupConfig.inst.qqGroup, 'QQ群号已复制，赶快去认识下其他小伙伴吧！')
  }
}
