import { NodeComponent } from '#platform/engine/NodeComponent'
import type { TextStyle } from '#platform/engine/render/text'

/** Emits on its node: "editing-did-began", "text-changed" (the player's changes only), "editing-did-ended", "editing-return". */
export class EditBox extends NodeComponent {
  string = ''
  promptText = ''
  /** 0: no limit. */
  maxLength = 0
  multiline = false
  password = false
  style: TextStyle = { font: 'sans-serif', size: 20, color: 0xffffff }

  get focused(): boolean {
    return false
  }

  focus(): void {}

  blur(): void {}
}
