import { NodeComponent } from '#platform/engine/NodeComponent'

/** In each frame, however long it took. */
const DEGREES = 0.2

/** Turns its node clockwise. */
export class AutoRotate extends NodeComponent {
  override update(): void {
    this.node.angle -= DEGREES
  }
}
