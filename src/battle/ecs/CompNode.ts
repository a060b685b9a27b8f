import type { ComponentClass } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

export type NodeClass<N extends CompNode = CompNode> = new () => N

/** The components of an entity that a system needs. All of them exist. */
export abstract class CompNode {
  entity!: CoreEntity
  /** The links of `NodeList`. A removed node keeps them, so that a loop that has reached this node can continue. */
  after: this | undefined = undefined
  before: this | undefined = undefined
  isRemoved = false

  /** The node's fields and the class of component in each. */
  abstract getDefine(): Record<string, ComponentClass>

  get next(): this | undefined {
    let node = this.after
    while (node?.isRemoved) node = node.after
    return node
  }

  get previous(): this | undefined {
    let node = this.before
    while (node?.isRemoved) node = node.before
    return node
  }
}
