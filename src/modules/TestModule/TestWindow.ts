/*
 * A sample window that logs its start arguments, opens a second window from a button and sends
 * itself a notification after a delay. The handler for that notification is the method whose name
 * is "$" followed by the name of the note.
 */
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiTextField } from '#platform/ui/FuiTextField'

class MyComp extends MyFuiComponent {
  private label!: FuiTextField

  override onConstruct(): void {
    // The label is not assigned in this class, so its text is read only after the base class has
    // done its part.
    super.onConstruct()
    console.log('text in field:', this.label.text)
  }
}

class TestBuyConfirm extends MyModuleWindow {
  override _autoSize = false

  @Click('btnClose')
  onCloseButton(): void {
    this.dispose()
  }
}

export class TestWindow extends MyModuleWindow {
  override _autoSize = false

  protected override initComponents(): void {
    this.registerComponent('MyComp', MyComp)
  }

  override onStartUp(...texts: string[]): void {
    console.log(...texts)
    // The delay is in milliseconds: 5000 is five seconds after the start.
    this.scheduleOnce(() => MVCMgr.facade.sendNotification(MainNotes.ROLE_DATA_ADD), 5000)
  }

  $ROLE_DATA_ADD(): void {
    console.log(MainNotes.ROLE_DATA_ADD)
  }

  @Click('btnTest')
  onTest(): void {
    this.moduleMediator.openModuleWindow(TestBuyConfirm, 'TestBuyConfirm')
  }

  /** Closes the window; the module closes with its last window. */
  @Click('btnClose')
  onCloseButton(): void {
    this.dispose()
  }
}
