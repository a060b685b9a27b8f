/*
 * Shows the list of odds in a store window and fills it at start-up; the close button disposes the
 * window instead of calling closeWindow.
 */
import { Click } from '#framework/module/bindings'
import { TreasureWindow } from '#modules/Store/unopened/win/TreasureWindow'
import { OddsList } from '#widgets/features/shop/treasure/OddsList'

export class UiTreasureHelpWindow extends TreasureWindow<OddsList> {
  protected override initComponents(): void {
    this.registerComponent('TreasureHelp', OddsList)
  }

  override onStartUp(): void {
    this.content.updateData()
  }

  @Click('btnClose')
  onClose(): void {
    this.dispose()
  }
}
