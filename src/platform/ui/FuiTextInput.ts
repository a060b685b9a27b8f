import { FuiTextField } from '#platform/ui/FuiTextField'
import { registerKind } from '#platform/ui/kinds'

export class FuiTextInput extends FuiTextField {
  promptText = ''
  maxLength = 0
  multiline = false

  blur(): void {}
}

registerKind('inputText', FuiTextInput)
