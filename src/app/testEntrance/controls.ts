/** Controls of the test entrance. It draws them itself, because no UI package is loaded yet. */
import { addNode, addPanel, addText, colors } from '#app/entranceViews'
import { Label } from '#platform/engine/render/Label'
import type { SceneNode } from '#platform/engine/SceneNode'
import { Button } from '#platform/engine/widgets/Button'
import { EditBox } from '#platform/engine/widgets/EditBox'

/**
 * The EditBox of a field owns the text, and the Label only shows a copy, which is renewed when the
 * text is set through the field or when editing begins or ends. A toggle keeps no choice of its
 * own: a tap only calls `onTap`, and the caller has to switch the returned tick.
 */
const FIELD = { width: 330, height: 48, size: 20 }
const MAX_VISIBLE_CHARS = 28

export class Field {
  private readonly box: EditBox
  private readonly label: Label

  constructor(parent: SceneNode, name: string, title: string, y: number) {
    const line = addNode(parent, `${name}Line`, y)
    addText(line, 'title', title, FIELD.size, colors.ink).x = -FIELD.width / 2 - 70
    const node = addPanel(line, name, FIELD.width, FIELD.height, colors.night)
    const words = addText(node, 'words', '', FIELD.size, colors.paper)
    this.label = words.getComponent(Label)!
    this.box = node.addComponent(EditBox)
    // Only the exact name "pwd" turns masking on, so renaming that field would show its text.
    this.box.password = name === 'pwd'
    node.on('touch-end', () => this.box.focus())
    node.on('editing-did-began', () => this.draw())
    node.on('editing-did-ended', () => this.draw())
  }

  get text(): string {
    return this.box.string
  }

  set text(text: string) {
    this.box.string = text
    this.draw()
  }

  private draw(): void {
    const { focused, password, string } = this.box
    // The cut comes after the masking, so it applies to both: of 30 characters the last 28 are
    // shown, and a password of 30 gives 28 dots.
    this.label.string = focused ? '' : (password ? '•'.repeat(string.length) : string).slice(-MAX_VISIBLE_CHARS)
  }
}

/** Returns the toggle's tick, which is visible while the node is active. */
export function addToggle(parent: SceneNode, name: string, x: number, size: number, onTap: () => void): SceneNode {
  const node = addPanel(parent, name, size, size, colors.sand)
  node.x = x
  node.addComponent(Button)
  node.on('click', onTap)
  const tick = addPanel(node, 'tick', size - 10, size - 10, colors.ink)
  tick.active = false
  return tick
}
