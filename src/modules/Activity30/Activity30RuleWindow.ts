/*
 * A plain window of rules, which its close button shuts.
 */
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

export class Activity30RuleWindow extends MyModuleWindow {
  @Click('btnClose')
  onClose(): void {
    this.closeWindow()
  }
}
