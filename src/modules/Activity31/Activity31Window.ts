/*
 * Shows the configured group number on a button and copies it at a tap. The button's text is the
 * only place where the page keeps the number: refresh writes it, with an empty text if none is
 * configured, and onCopy reads it back.
 */
import { Click } from '#framework/module/bindings'
import { copyAndTell } from '#framework/ui/copyAndTell'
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
    copyAndTell(this.btnQun.text, '复制成功')
  }
}
