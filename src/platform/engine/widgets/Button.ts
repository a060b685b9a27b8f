import { NodeComponent } from '#platform/engine/NodeComponent'

/** For scenes without UI packages: emits "click" on its node, with itself, when a touch begins and ends there. */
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
