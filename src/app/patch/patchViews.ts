/*
 * Builds the nodes of the patch screen below a given canvas and returns them in one record, so
 * that the caller can fill and switch them. Nothing here follows the progress of a patch: the
 * texts start empty, the declaration inactive and the splash transparent. The loading icon turns
 * by itself, through the component attached to it.
 */
import { addAtBottom, addDeclaration, addNode, addPanel, addText, colors } from '#app/entranceViews'
import { HotPatchLoadingIcon } from '#app/patch/HotPatchLoadingIcon'
import { VirtualProgressLabel } from '#app/patch/VirtualProgressLabel'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import type { SceneNode } from '#platform/engine/SceneNode'
import { ProgressBar } from '#platform/engine/widgets/ProgressBar'
import { Color } from '#platform/util/Color'

export interface PatchViews {
  /** Only `displaySplash` makes it visible. */
  splash: SceneNode
  declare: SceneNode
  infoView: SceneNode
  infoLabel: Label
  loadingIcon: SceneNode
  datingLabel: VirtualProgressLabel
  progressView: SceneNode
  progressBar: ProgressBar
  progressLabel: Label
}

const BAR = { width: 680, height: 26, edge: 3 }

/** `canvas` must be in the middle of the screen. Its background is already there. */
export function createPatchViews(canvas: SceneNode): PatchViews {
  const declare = addDeclaration(canvas, 'declare')
  declare.active = false

  const infoView = addAtBottom(canvas, 'infoView', 140)
  const infoLabel = addText(infoView, 'infoLabel', '', 24, colors.paper).getComponent(Label) as Label
  const loadingIcon = addNode(infoView, 'loadingIcon', 56)
  drawArc(loadingIcon.addComponent(Graphics))
  loadingIcon.addComponent(HotPatchLoadingIcon)
  const dating = addText(infoView, 'datingLabel', '', 20, colors.lamp, -36)
  const datingLabel = dating.addComponent(VirtualProgressLabel)
  // The component writes its percentage into this label and doesn't look for it itself, so it must
  // be set before `startProgress` is called.
  datingLabel.label = dating.getComponent(Label) as Label

  const progressView = addAtBottom(canvas, 'progressView', 150)
  addPanel(progressView, 'trough', BAR.width, BAR.height, colors.night)
  const bar = addNode(progressView, 'progressBar')
  // The bar is inset by the edge on each side: 680 - 2 * 3 = 674 wide and 26 - 2 * 3 = 20 high.
  // The trough stays visible around it as a frame.
  bar.setSize(BAR.width - 2 * BAR.edge, BAR.height - 2 * BAR.edge)
  const progressBar = bar.addComponent(ProgressBar)
  progressBar.fillColor = Color.fromHex(colors.lamp)
  const progressLabel = addText(progressView, 'progressLabel', '', 22, colors.paper, -44).getComponent(Label) as Label
  const splash = addNode(canvas, 'splash')
  splash.opacity = 0
  return { splash, declare, infoView, infoLabel, loadingIcon, datingLabel, progressView, progressBar, progressLabel }
}

/** Draws three quarters of a circle, so that its rotation is visible. */
function drawArc(graphics: Graphics): void {
  graphics.lineWidth = 5
  graphics.lineCap = 'round'
  graphics.strokeColor = Color.fromHex(colors.lamp)
  // Nineteen points, 15 degrees apart on a radius of 22, so the straight pieces between them are
  // short enough to look round.
  for (let degrees = 0; degrees <= 270; degrees += 15) {
    const angle = (degrees / 180) * Math.PI
    graphics.lineTo(22 * Math.cos(angle), 22 * Math.sin(angle))
  }
  graphics.stroke()
}
