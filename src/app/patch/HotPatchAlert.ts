import { addNode, addOverlay, addPaper, addText, BUTTON, colors, makeButton } from '#app/entranceViews'
import { app } from '#platform/engine/App'
import { Prefab } from '#platform/engine/assets/Prefab'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'

export interface HotPatchAlertButton {
  label: string
  /** Highlighted, because most players want it. */
  isNotice?: boolean
  callback: () => void
}

const GAP = 28
/** Long texts are divided here, because labels don't break lines by themselves. */
const LONGEST_LINE = /.{1,32}/gu

/** An alert for the time before the UI packages are loaded. It covers everything until a button is pressed. */
export class HotPatchAlert extends NodeComponent {
  private readonly normalBtnPrefab = new Prefab(() => makeButton(colors.control, '', colors.paper))
  private readonly noticeBtnPrefab = new Prefab(() => makeButton(colors.lamp))

  private infoField: SceneNode | null = null

  showAlert(text: string, buttons: readonly HotPatchAlertButton[]): void {
    const lines = text.split('\n').flatMap((line) => line.match(LONGEST_LINE) ?? [''])
    const height = 216 + lines.length * 34
    addPaper(this.node, 820, height)
    this.infoField = addText(this.node, 'infoField', lines.join('\n'), 24, colors.ink, 50)
    const btnContainer = addNode(this.node, 'btnContainer', 74 - height / 2)
    buttons.forEach((button, i) => {
      const node = this.createButton(button)
      node.x = (i - (buttons.length - 1) / 2) * (BUTTON.width + GAP)
      btnContainer.addChild(node)
    })
    app.on('show', this.HotPatchAlertBackGame, this)
  }

  override onDestroy(): void {
    app.off('show', this.HotPatchAlertBackGame, this)
  }

  /** Draws the alert again, because some phones lose its text while the app is in the background. */
  private HotPatchAlertBackGame(): void {
    for (const node of [this.node, this.infoField]) {
      if (!node?.isValid) continue
      node.active = false
      node.active = true
    }
  }

  close(): void {
    this.node.destroy()
  }

  private createButton({ label, isNotice, callback }: HotPatchAlertButton): SceneNode {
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

/** Its parent must be in the middle of the screen. */
export const alertPrefab = new Prefab(() => {
  const node = new SceneNode('HotPatchAlert')
  addOverlay(node)
  node.addComponent(HotPatchAlert)
  return node
})
