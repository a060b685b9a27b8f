import { current } from '#platform/engine/current'
import { setStep } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import { rebuildPending } from '#platform/engine/render/rebuild'
import type { SceneNode } from '#platform/engine/SceneNode'
import { drawnGroup, separateNodes } from '#platform/engine/separateNodes'
import { view } from '#platform/engine/view'
import type { DrawPass, DrawPort } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import type { Size } from '#platform/util/geometry'
import { Matrix } from '#platform/util/Matrix'

const IDENTITY = new Matrix()
const window = new Matrix()
const screen: Size = { width: 0, height: 0 }
const ortho: Size = { width: 0, height: 0 }

/** Draws the scene around its node. */
export class Camera extends NodeComponent {
  groups = ['default']
  /** Cameras with a higher priority draw later, over the others. */
  priority = 0
  targetTexture: RenderTexture | null = null
  /** null: doesn't clear, and draws over what is there. */
  clearColor: Color | null = null
  /** Shows as much of the scene as the screen does, whatever the size of the target. */
  alignWithScreen = true
  /** Half the visible height, used if `alignWithScreen` is off. 0: the target's own size, one pixel per unit. */
  orthoSize = 0
  private readonly pass: DrawPass = { camera: this, groups: [], target: null, view: new Matrix(), clear: null }

  override onEnable(): void {
    cameras.push(this)
  }

  override onDisable(): void {
    cameras.splice(cameras.indexOf(this), 1)
  }

  /** Draws at once, even if nothing is visible. */
  render(): void {
    if (!current.draw || !this.isValid) return
    rebuildPending()
    this.prepare()
    current.draw.render(this.pass)
  }

  /** Draws the camera's picture for this frame, unless nothing in its groups is visible. */
  engStep(draw: DrawPort): void {
    if (this.prepare()) draw.render(this.pass)
  }

  /** Updates the pass. Returns whether anything in its groups is visible. */
  private prepare(): boolean {
    const pass = this.pass
    if (!this.hasGroups(pass.groups)) pass.groups = [...new Set(this.groups.map(drawnGroup))]
    pass.target = this.targetTexture
    pass.clear = this.clearColor
    const target = pass.target ?? sized(screen, view.size.width * view.scale, view.size.height * view.scale)
    const seen = this.seen(target)
    const scaleX = target.width / seen.width
    const scaleY = target.height / seen.height
    window.set(scaleX, 0, 0, scaleY, target.width / 2, target.height / 2)
    pass.view.multiply(window, pass.view.copy(this.node.engWorld()).invert())
    return placeSeparateNodes(pass.groups) || pass.groups.includes('default')
  }

  private hasGroups(drawn: readonly string[]): boolean {
    let count = 0
    for (const name of this.groups) {
      const index = drawn.indexOf(drawnGroup(name))
      if (index < 0 || index > count) return false
      if (index === count) count++
    }
    return count === drawn.length
  }

  private seen(target: Size): Size {
    if (this.alignWithScreen) return view.size
    if (this.orthoSize > 0) return sized(ortho, (this.orthoSize * 2 * target.width) / target.height, this.orthoSize * 2)
    return this.targetTexture ?? view.size
  }
}

function sized(out: Size, width: number, height: number): Size {
  out.width = width
  out.height = height
  return out
}

const cameras: Camera[] = []

/** Cameras that draw into textures come first, because the pictures may be shown by the other cameras. */
function compareTurns(a: Camera, b: Camera): number {
  return Number(b.targetTexture !== null) - Number(a.targetTexture !== null) || a.priority - b.priority
}

function isOutOfTurn(camera: Camera, index: number): boolean {
  return index > 0 && compareTurns(cameras[index - 1], camera) > 0
}

setStep('cameras', () => {
  rebuildPending()
  const draw = current.draw
  if (!draw) return
  // Checked first, because sorting copies the list and the order seldom changes.
  if (cameras.some(isOutOfTurn)) cameras.sort(compareTurns)
  for (const camera of cameras) camera.engStep(draw)
})

/** Gives nodes that are drawn apart from their parents the place and opacity of these. Returns whether one of them is visible. */
function placeSeparateNodes(groups: string[]): boolean {
  let any = false
  for (const node of separateNodes) {
    if (!groups.includes(node.group)) continue
    const visible = node.parent?.activeInHierarchy ?? false
    node.engDraw?.placeSeparately(node.parent?.engWorld() ?? IDENTITY, opacityAround(node), visible)
    any ||= node.activeInHierarchy
  }
  return any
}

/** 0 to 255. */
function opacityAround(node: SceneNode): number {
  let opacity = 255
  for (let one = node.parent; one; one = one.parent) opacity *= one.opacity / 255
  return opacity
}
