/** The entrance stands before any UI package is loaded, and draws its controls itself. */
import { addNode, addSheet, addWords, colors } from '#app/entranceViews'
import { Label } from '#platform/engine/render/Label'
import type { SceneNode } from '#platform/engine/SceneNode'
import { Button } from '#platform/engine/widgets/Button'
import { EditBox } from '#platform/engine/widgets/EditBox'

const FIELD = { width: 330, height: 48, size: 20 }
/** Characters that a field has room for. */
const SHOWN = 28

export class Field {
  private readonly box: EditBox
  private readonly label: Label

  constructor(parent: SceneNode, name: string, title: string, y: number) {
    const line = addNode(parent, `${name}Line`, y)
    addWords(line, 'title', title, FIELD.size, colors.ink).x = -FIELD.width / 2 - 70
    const node = addSheet(line, name, FIELD.width, FIELD.height, colors.night)
    const words = addWords(node, 'words', '', FIELD.size, colors.paper)
    this.label = words.getComponent(Label)!
    this.box = node.addComponent(EditBox)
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
    this.label.string = focused ? '' : (password ? '•'.repeat(string.length) : string).slice(-SHOWN)
  }
}

/** Gives its tick, which is seen while it is active. */
export function addToggle(parent: SceneNode, name: string, x: number, size: number, onTap: () => void): SceneNode {
  const node = addSheet(parent, name, size, size, colors.sand)
  node.x = x
  node.addComponent(Button)
  node.on('click', onTap)
  const tick = addSheet(node, 'tick', size - 10, size - 10, colors.ink)
  tick.active = false
  return tick
}
