import { ADVICE, addNode, addSheet, addWords, colors } from '#app/entranceViews'
import { HotPatchLoadingIcon } from '#app/patch/HotPatchLoadingIcon'
import { VirtualProgressLabel } from '#app/patch/VirtualProgressLabel'
import { app } from '#platform/engine/App'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import type { SceneNode } from '#platform/engine/SceneNode'
import { ProgressBar } from '#platform/engine/widgets/ProgressBar'
import { Color } from '#platform/util/Color'

export interface PatchViews {
  declare: SceneNode
  infoView: SceneNode
  infoLabel: Label
  loadingIcon: SceneNode
  datingLabel: VirtualProgressLabel
  progressView: SceneNode
  progressBar: ProgressBar
  progressLabel: Label
}

const BAR = { width: 680, height: 22 }

/** `canvas` stands in the middle of the screen. */
export function createPatchViews(canvas: SceneNode): PatchViews {
  const screen = app.getScreenSize()
  const bg = addSheet(canvas, 'bg', screen.width, screen.height, colors.night)
  addWords(bg, 'logo', '萤谷小镇', 84, colors.lamp, 190)
  const declare = addWords(canvas, 'declare', ADVICE, 20, colors.dim, -290)
  declare.active = false

  const infoView = addNode(canvas, 'infoView', -130)
  const infoLabel = addWords(infoView, 'infoLabel', '', 24, colors.paper).getComponent(Label) as Label
  const loadingIcon = addNode(infoView, 'loadingIcon', 60)
  drawArc(loadingIcon.addComponent(Graphics))
  loadingIcon.addComponent(HotPatchLoadingIcon)
  const dating = addWords(infoView, 'datingLabel', '', 20, colors.lamp, -40)
  const datingLabel = dating.addComponent(VirtualProgressLabel)
  datingLabel.label = dating.getComponent(Label) as Label

  const progressView = addNode(canvas, 'progressView', -130)
  addSheet(progressView, 'trough', BAR.width, BAR.height, colors.trough)
  const bar = addNode(progressView, 'progressBar')
  bar.setSize(BAR.width, BAR.height)
  const progressBar = bar.addComponent(ProgressBar)
  progressBar.fillColor = Color.fromHex(colors.lamp)
  const progressLabel = addWords(progressView, 'progressLabel', '', 22, colors.paper, -44).getComponent(Label) as Label
  return { declare, infoView, infoLabel, loadingIcon, datingLabel, progressView, progressBar, progressLabel }
}

/** A quarter is missing, so that one sees it turn. */
function drawArc(graphics: Graphics): void {
  graphics.lineWidth = 5
  graphics.lineCap = 'round'
  graphics.strokeColor = Color.fromHex(colors.lamp)
  for (let degrees = 0; degrees <= 270; degrees += 15) {
    const angle = (degrees / 180) * Math.PI
    graphics.lineTo(22 * Math.cos(angle), 22 * Math.sin(angle))
  }
  graphics.stroke()
}
