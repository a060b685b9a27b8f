import { addNode, addSheet, addWords, colors } from '#app/entranceViews'
import { app } from '#platform/engine/App'
import { Prefab } from '#platform/engine/assets/Prefab'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'
import { Button } from '#platform/engine/widgets/Button'

export interface HotPatchAlertButton {
  label: string
  /** The one that most players want. */
  isNotice?: boolean
  callback: () => void
}

const BUTTON = { width: 220, height: 64, gap: 28 }
/** Labels don't break lines by themselves. */
const LONGEST_LINE = /.{1,32}/gu

function buttonPrefab(color: string): Prefab {
  return new Prefab(() => {
    const node = new SceneNode()
    node.setSize(BUTTON.width, BUTTON.height)
    node.addComponent(Button)
    addSheet(node, 'face', BUTTON.width, BUTTON.height, color)
    addWords(node, 'title', '', 26, colors.ink)
    return node
  })
}

/** Asks before there are packages to ask with. It covers everything until a button is pressed. */
export class HotPatchAlert extends NodeComponent {
  private readonly normalBtnPrefab = buttonPrefab(colors.dim)
  private readonly noticeBtnPrefab = buttonPrefab(colors.lamp)

  showAlert(text: string, buttons: readonly HotPatchAlertButton[]): void {
    const lines = text.split('\n').flatMap((line) => line.match(LONGEST_LINE) ?? [''])
    const height = 200 + lines.length * 34
    addSheet(this.node, 'paper', 820, height, colors.paper)
    addWords(this.node, 'infoField', lines.join('\n'), 24, colors.ink, 50)
    const btnContainer = addNode(this.node, 'btnContainer', 66 - height / 2)
    buttons.forEach((button, i) => {
      const node = this.makeButton(button)
      node.x = (i - (buttons.length - 1) / 2) * (BUTTON.width + BUTTON.gap)
      btnContainer.addChild(node)
    })
  }

  close(): void {
    this.node.destroy()
  }

  private makeButton({ label, isNotice, callback }: HotPatchAlertButton): SceneNode {
    const node = (isNotice ? this.noticeBtnPrefab : this.normalBtnPrefab).instantiate()
    node.name = label
    node.getComponentsInChildren(Label)[0].string = label
    node.on('click', () => {
      this.close()
      callback()
    })
    return node
  }
}

/** For a parent that stands in the middle of the screen. */
export const alertPrefab = new Prefab(() => {
  const node = new SceneNode('HotPatchAlert')
  const screen = app.getScreenSize()
  const veil = addSheet(node, 'veil', screen.width, screen.height, colors.night)
  veil.opacity = 170
  veil.on('touch-start', () => {})
  node.addComponent(HotPatchAlert)
  return node
})
