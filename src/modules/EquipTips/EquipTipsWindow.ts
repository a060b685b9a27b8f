/*
 * Sets a front flag at its first start to record that the introduction was seen. The button does
 * nothing but close the window.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { Click } from '#framework/module/bindings'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Explains what equipment is for. It opens by itself only once. */
export class EquipTipsWindow extends DialogWindow {
  protected override opensLobby = false

  override onStartUp(): void {
    const seen = FrontIndexDefine.firstOpenEquipIndex
    // Later openings come through here as well and must not set the flag again.
    if (!GlobalDefine.getFrontFlag(seen)) PlayerHandler.instance.setFrontIndex(seen, 1)
  }

  @Click('btnKnow')
  onKnow(): void {
    this.closeWindow()
  }
}
