import { NodeComponent } from '#platform/engine/NodeComponent'

/** Rotates all the time. */
export class HotPatchLoadingIcon extends NodeComponent {
  override update(): void {
    this.node.angle -= 5
  }
}
