import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A row of a testers' panel: its button hands over what has been typed, unless that is nothing. */
export class DebugInputItem extends FuiComponent {
  private callback: ((text: string) => void) | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.getChild('btn').onClick(() => {
      if (this.inputContent) this.callback?.(this.inputContent)
    })
  }

  get inputContent(): string {
    return this.getChild('inputTxt').text
  }

  set inputContent(text: string) {
    this.getChild('inputTxt').text = text
  }

  setCallBack(callback: (text: string) => void): void {
    this.callback = callback
  }
}

bindToBattleUi(DebugInputItem, BATTLE_UI, 'DebugInputItem')
