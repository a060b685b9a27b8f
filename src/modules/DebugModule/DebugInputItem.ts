import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { ObjectData } from '#platform/ui/format'

/** A field and the button that hands its text over. */
export class DebugInputItem extends MyFuiComponent {
  onText: (text: string) => void = () => {}
  private inputTxt!: UIInputText
  private btn!: FuiButton

  protected override setup(data: ObjectData): void {
    super.setup(data)
    if (!this.customData) return
    const [title, prompt = ''] = this.customData.split('|')
    this.btn.title = title
    this.inputTxt.promptTextBak = prompt
  }

  get inputContent(): string {
    return this.inputTxt.text
  }

  set inputContent(text: string) {
    this.inputTxt.text = text
  }

  @Click('btn')
  onButton(): void {
    if (this.inputContent) this.onText(this.inputContent)
  }
}
