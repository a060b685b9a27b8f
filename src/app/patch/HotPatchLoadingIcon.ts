import { NodeComponent } from '#platform/engine/NodeComponent'

/** Turns as long as frames come. */
export class HotPatchLoadingIcon extends NodeComponent {
  override update(): void {
    this.node.angle -= 5
  }
}
