import { reportError } from '#platform/engine/current'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Material } from '#platform/engine/render/Material'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { BlendFactor, Face } from '#platform/ports'

/** Base of the components that draw something on their node, below its children. A node can have only one. */
export abstract class Renderable extends NodeComponent {
  /** Its counterpart in the drawing port; null while there is nothing to draw or no node. */
  protected engFace: Face | null = null
  private material: Material | null = null
  private _gray = false
  private _srcBlend: BlendFactor = 'one'
  private _dstBlend: BlendFactor = 'oneMinusSrcAlpha'

  /** Drawn without colour. */
  get gray(): boolean {
    return this._gray
  }

  set gray(on: boolean) {
    if (this._gray === on) return
    this._gray = on
    this.engLookChanged()
  }

  get srcBlend(): BlendFactor {
    return this._srcBlend
  }

  set srcBlend(factor: BlendFactor) {
    if (this._srcBlend === factor) return
    this._srcBlend = factor
    this.engLookChanged()
  }

  get dstBlend(): BlendFactor {
    return this._dstBlend
  }

  set dstBlend(factor: BlendFactor) {
    if (this._dstBlend === factor) return
    this._dstBlend = factor
    this.engLookChanged()
  }

  getMaterial(): Material {
    return this.material ?? Material.builtin('2d-sprite')
  }

  /** null sets the default material. */
  setMaterial(material: Material | null): void {
    this.material = material
    this.refreshMaterial()
  }

  /** Has to be called after `define` on its material. Changed properties need no call. */
  refreshMaterial(): void {
    this.engFace?.setMaterial(this.getMaterial())
  }

  override get enabled(): boolean {
    return super.enabled
  }

  override set enabled(on: boolean) {
    if (super.enabled === on) return
    super.enabled = on
    if (this.engFace) this.node.engDraw?.setFace(on ? this.engFace : null)
  }

  /** Makes the face even if the node is in no scene, because captures and masks draw such nodes. */
  override engAttach(node: SceneNode): void {
    super.engAttach(node)
    if (node.engRenderable) {
      reportError(new Error(`node "${node.name}" already shows a ${node.engRenderable.constructor.name}; its ${this.constructor.name} stays invisible`))
      return
    }
    node.engRenderable = this
    if (node.engDraw) this.engRenewFace()
  }

  /** Makes the face, or replaces one of another kind. */
  protected engRenewFace(): void {
    const old = this.engFace
    this.engFace = this.engMakeFace()
    if (!this.engFace) return
    this.engBoxChanged()
    this.engLookChanged()
    if (this.material) this.refreshMaterial()
    if (this.enabled) this.node.engDraw?.setFace(this.engFace)
    old?.destroy()
  }

  /** Leaves the node at once, so that another renderable can be added. */
  protected override engRemoved(): void {
    if (this.node.engRenderable !== this) return
    this.node.engRenderable = null
    if (!this.engFace) return
    this.node.engDraw?.setFace(null)
    this.engFace.destroy()
    this.engFace = null
  }

  /** The node's size or anchor has changed. */
  engBoxChanged(): void {
    const { width, height, anchorX, anchorY } = this.node
    this.engFace?.setBox(width, height, anchorX, anchorY)
  }

  /** The node's colour has changed. */
  engLookChanged(): void {
    this.engFace?.setLook(this.node.color, this._gray, this._srcBlend, this._dstBlend)
  }

  /** Makes the face and gives it everything that has been set so far; null without a drawing port. */
  protected abstract engMakeFace(): Face | null
}
