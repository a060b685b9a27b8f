import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiObject } from '#platform/ui/FuiObject'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** The number of the players' group, to be copied. */
export class Activity31Window extends ActivityPage {
  private btnQun!: FuiObject

  protected refresh(): void {
    this.btnQun.text = QQGroupConfig.inst.qqGroup ?? ''
  }

  @Click('btnQun')
  onCopy(): void {
    StringUtil.copyToClipboard(this.btnQun.text)
    Toasts.show('复制成功')
  }
}
