import { FuiComponent } from '#platform/ui/FuiComponent'

/** A row of a testers' panel with a text field. Its button calls the callback with the text, unless that is empty. */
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
