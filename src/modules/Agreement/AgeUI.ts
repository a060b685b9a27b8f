/*
 * Fills a small window with the age-rating text from the string table when it starts, and disposes
 * of itself when btnOK is clicked.
 */
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

/** Explains the age rating. */
export class AgeUI extends MyModuleWindow {
  override _autoSize = false
  private readonly labText!: FuiObject

  override onStartUp(): void {
    // The line breaks are replaced before the string is wrapped as tagged text.
    this.labText.text = Tagged.of(StringUtil.replaceWrapLine(CommStrConfig.inst.ageTip))
  }

  @Click('btnOK')
  close(): void {
    this.dispose()
  }
}
