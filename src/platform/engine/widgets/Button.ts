import { NodeComponent } from '#platform/engine/NodeComponent'

/** A button for scenes without UI packages. Its node emits "click", with the button as argument. */
export class Button extends NodeComponent {
  protected override engAdded(): void {
    this.node.on('touch-end', this.click, this)
  }

  protected override engRemoved(): void {
    this.node.offOwner(this)
  }

  private click(): void {
    if (this.enabled) this.node.emit('click', this)
  }
}
