/** A page with a text field and a text of the web, for what only a browser has: input methods, focus, fonts, frames. */
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { EditBox } from '#platform/engine/widgets/EditBox'
import { WebView } from '#platform/engine/widgets/WebView'

/**
 * Listeners append to this one array, and the page's window holds the same one, so it grows while
 * it is being read from outside.
 */
const log: string[] = []

function addNode(root: SceneNode, x: number, y: number, width: number, height: number): SceneNode {
  const node = new SceneNode()
  node.setPosition(x, y)
  node.setSize(width, height)
  root.addChild(node)
  return node
}

registerScene('writing', (root) => {
  const field = addNode(root, 300, 600, 400, 40)
  const box = field.addComponent(EditBox)
  // Each entry joins the event's name with the box's text at that moment, so both the order of the
  // events and the text behind them can be read back.
  for (const type of ['editing-did-began', 'text-changed', 'editing-return', 'editing-did-ended']) field.on(type, () => log.push(`${type} ${box.string}`))
  const label = addNode(root, 300, 400, 0, 0).addComponent(Label)
  const view = addNode(root, 900, 300, 400, 300).addComponent(WebView)
  Object.assign(window, { writing: { box, label, view, log } })
})

// The scene has to be registered by now, since boot is given only its name.
app.boot(await browserPorts(document.getElementById('game') as HTMLCanvasElement), 'writing')
