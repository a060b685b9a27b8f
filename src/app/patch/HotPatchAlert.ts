import { addNode, addSheet, addWords, colors } from '#app/entranceViews'
import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'

export interface HotPatchAlertButton {
  label: string
  /** The one that most players want. */
  isNotice?: boolean
  callback: () => void
}

const BUTTON = { width: 220, height: 64, gap: 28 }
/** Labels don't break lines by themselves. */
const LONGEST_LINE = /.{1,32}/gu

/** Asks before there are packages to ask with. It covers everything until a button is pressed. */
export class HotPatchAlert extends NodeComponent {
  /** Over everything in `parent`, which stands in the middle of the screen. */
  static create(parent: SceneNode): HotPatchAlert {
    return addNode(parent, 'HotPatchAlert').addComponent(HotPatchAlert)
  }

  showAlert(text: string, buttons: readonly HotPatchAlertButton[]): void {
    const screen = app.getScreenSize()
    const veil = addSheet(this.node, 'veil', screen.width, screen.height, colors.night)
    veil.opacity = 170
    veil.on('touch-start', () => {})
    const lines = text.split('\n').flatMap((line) => line.match(LONGEST_LINE) ?? [''])
    const height = 200 + lines.length * 34
    addSheet(this.node, 'paper', 820, height, colors.paper)
    addWords(this.node, 'infoField', lines.join('\n'), 24, colors.ink, 50)
    buttons.forEach((button, i) => {
      const x = (i - (buttons.length - 1) / 2) * (BUTTON.width + BUTTON.gap)
      this.addButton(button, x, 66 - height / 2)
    })
  }

  close(): void {
    this.node.destroy()
  }

  private addButton({ label, isNotice, callback }: HotPatchAlertButton, x: number, y: number): void {
    const node = addSheet(this.node, label, BUTTON.width, BUTTON.height, isNotice ? colors.lamp : colors.dim, y)
    node.x = x
    addWords(node, 'title', label, 26, colors.ink)
    node.on('touch-end', () => {
      this.close()
      callback()
    })
  }
}
