import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { ECSEngine } from '#battle/ecs/ECSEngine'

export interface ComponentClass<C extends BaseComponent = BaseComponent> {
  new (): C
  readonly field: string
}

/**
 * A part of an entity's data. Components are pooled, and the pool resets their fields (see `EcsPoolMgr`). So `dispose` only has to release things outside
 * the component, such as sounds, effects and obstacles.
 */
export class BaseComponent {
  /** The field of the entity that holds this kind of component; every subclass names its own. */
  static readonly field: string = ''

  entity!: CoreEntity
  engine!: ECSEngine
  /** True while the component is part of an engine. Scripts lower it to keep systems off the component. */
  childValidate = false

  /** Called when the component is added to an engine, together with its entity or later. */
  initComponent(engine: ECSEngine): void {
    this.engine = engine
    this.childValidate = true
  }

  /** Assigns the fields. Setters are called. */
  setData(data: object): void {
    Object.assign(this, data)
  }

  dispose(): void {
    this.childValidate = false
  }
}
