import { NodeComponent } from '#platform/engine/NodeComponent'

/** Clips the node and its children to a box, the node's own until another size is set. */
export class RectMask extends NodeComponent {
  setSize(_width: number, _height: number): void {}
}
