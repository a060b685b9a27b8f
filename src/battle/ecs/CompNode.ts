import type { ComponentClass } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

export type NodeClass<N extends CompNode = CompNode> = new () => N

/** An entity as a system sees it: the components that the system needs, all of them present. */
export abstract class CompNode {
  entity!: CoreEntity
  /** The links of `NodeList`. A removed node keeps them, so that a walk that stands on it can go on. */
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
