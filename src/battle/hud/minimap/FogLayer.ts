/*
 * Lays a translucent picture over the map and cuts holes in it through an inverted stencil. `cut`
 * gets the whole list of clearings each time, and `cutCount` remembers how many are already drawn,
 * so the list may only grow at its end.
 */
import { FOG_SIZE } from '#battle/hud/minimap/MapFog'
import { BundleDefine } from '#common/define/Enums'
import { StencilMask } from '#platform/engine/render/StencilMask'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { showPicture } from '#widgets/pictures/showPicture'

const TEXTURE = 'zhezao'
const ALPHA = 175 / 255
const CLEARING_RADIUS = 25

/** The fog over one view of the map. A circle is cut out of it for each clearing. */
export class FogLayer extends FuiComponent {
  private readonly holes = this.node.addComponent(StencilMask)
  private cutCount = 0

  constructor(width: number, height: number) {
    super()
    this.touchable = false
    this.setSize(width, height)
    this.holes.inverted = true
    showPicture(this, BundleDefine.MAP, TEXTURE).alpha = ALPHA
  }

  cut(clearings: readonly Vec2[]): void {
    if (this.cutCount === clearings.length) return
    const { graphics } = this.holes
    const unit = this.width / FOG_SIZE
    for (; this.cutCount < clearings.length; this.cutCount++) {
      const { x, y } = clearings[this.cutCount]
      // Fog units become view units, with y negated: at width 440 the unit is 2, and (80, 40)
      // lands at (160, -80).
      graphics.circle(x * unit, -y * unit, CLEARING_RADIUS)
    }
    graphics.fill()
  }
}
