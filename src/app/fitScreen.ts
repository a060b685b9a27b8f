import { GlobalValue } from '#common/GlobalValue'
import { app, ResolutionPolicy } from '#platform/engine/App'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'

/** Scales the design area so that all of it is visible. Wider screens show more at the sides, higher ones above and below. */
export function fitScreen(): void {
  const { designScreeWidth: width, designScreeHeight: height } = GlobalValue
  const canvas = app.getCanvasSize()
  const isWide = canvas.width * height >= canvas.height * width
  GlobalValue.resolutionPolicy = isWide ? ResolutionPolicy.FIXED_HEIGHT : ResolutionPolicy.FIXED_WIDTH
  app.setDesignResolution(width, height, GlobalValue.resolutionPolicy)
  for (const widget of app.scene.root.getComponentsInChildren(AlignWidget)) widget.realign()
}
