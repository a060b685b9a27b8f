import { RoleType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Graphics } from '#platform/engine/render/Graphics'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

/** The duration of the growing animation, in seconds. */
const _lerpTime = 0.5
/** The length of the ray for a value at its maximum. */
const _propValueLen = 50
const FILLS: Readonly<Record<number, Color>> = { [RoleType.HUMAN]: new Color(73, 178, 214, 204), [RoleType.GHOST]: new Color(255, 85, 85, 204) }

const lerp = (from: number, to: number, ratio: number) => from + (to - from) * Math.min(ratio, 1)

/** A chart of up to three attributes, each a ray from the middle, in the colour of the camp of "ctrlTeam". */
export class UiPropMap extends MyFuiComponent {
  private propGraphBox!: FuiComponent
  private centerPoint!: FuiObject
  private graphics!: Graphics
  /** Values at which the running animation ends. */
  private targets: readonly number[] | null = null
  private elapsed = 0

  override onConstruct(): void {
    super.onConstruct()
    this.graphics = this.propGraphBox.node.addComponent(Graphics)
  }

  drawPropMap(values: readonly number[], maxima: readonly number[]): void {
    const lengths = this.calcPropLen(values, maxima)
    if (lengths) this.drawGraph(this.calcPointArr(lengths))
  }

  /** Shows the chart growing from the middle. */
  drawMapByLerp(values: readonly number[], maxima: readonly number[]): void {
    const lengths = this.calcPropLen(values, maxima)
    if (!lengths) return
    this.targets = lengths
    this.elapsed = 0
  }

  override onFrame(seconds: number): void {
    if (!this.targets) return
    this.elapsed += seconds
    this.drawGraph(this.calcPointArr(this.targets.map((length) => lerp(0, length, this.elapsed / _lerpTime))))
    if (this.elapsed >= _lerpTime) this.targets = null
  }

  /** null if the lists have different lengths; the chart is then empty. */
  private calcPropLen(values: readonly number[], maxima: readonly number[]): number[] | null {
    this.graphics.clear()
    if (values.length === maxima.length) return values.map((value, i) => (value / maxima[i]) * _propValueLen)
    Log.e('UiPropMap', '属性图属性条目与最大值条目不匹配,检查配置')
    return null
  }

  /** The first point lies above the middle, the others follow clockwise. */
  private calcPointArr(lengths: readonly number[]): Vec2[] {
    const { x, y } = this.centerPoint
    return lengths.map((length, i) => {
      const angle = 2 * Math.PI * (i / lengths.length - 0.25)
      return { x: x + Math.cos(angle) * length, y: y + Math.sin(angle) * length }
    })
  }

  private drawGraph(points: readonly Vec2[]): void {
    const { graphics } = this
    graphics.clear()
    graphics.lineWidth = 0
    graphics.fillColor = FILLS[this.getController('ctrlTeam').selectedIndex] ?? FILLS[RoleType.HUMAN]
    for (const [i, { x, y }] of points.entries()) {
      // In the drawing y points upwards.
      if (i === 0) graphics.moveTo(x, -y)
      else graphics.lineTo(x, -y)
      this.getChild(`point${i}`).setPosition(x, y)
    }
    graphics.close()
    graphics.fill()
  }
}
