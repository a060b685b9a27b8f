import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** An invitation into the players' group. */
export class AssemblyOrderWindow extends ActivityPage {
  private labQun!: FuiTextField

  protected refresh(): void {
    this.labQun.setVar('group', QQGroupConfig.inst.qqGroup ?? '').flushVars()
  }

  @Click('btnCopy')
  onCopy(): void {
    StringUtil.copyToClipboard(QQGroupConfig.inst.qqGroup)
    Toasts.show('QQ群号已复制，赶快去认识下其他小伙伴吧！')
  }
}
