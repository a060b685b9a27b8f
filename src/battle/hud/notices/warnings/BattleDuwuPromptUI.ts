/*
 * Shows one short text with a transition and hides itself when that ends. Texts that arrive
 * meanwhile are dropped, not queued.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { BattlePlugPkgName } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** One line about the poison fog. */
export class BattleDuwuPromptUI extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.visible = false
  }

  /** Ignored while another line is shown. */
  setData(text: string): void {
    if (this.visible) return
    // Visibility doubles as the busy flag, so only the transition's end lets the next text in.
    this.visible = true
    setTexts(this, { 'txtCom/descTxt': text })
    this.getTransition('t0').play(() => {
      this.visible = false
    })
  }
}

bindToBattleUi(BattleDuwuPromptUI, BattlePlugPkgName.BattleGroundUI, 'DuwuPromptUI')
