import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { ECSEngine } from '#battle/ecs/ECSEngine'

export interface ComponentClass<C extends BaseComponent = BaseComponent> {
  new (): C
  readonly field: string
}

/**
 * One aspect of an entity. Components are pooled, and the pool puts their fields back to what the constructor left
 * (see `EcsPoolMgr`): `dispose` only has to let go of what lies outside, like sounds, effects and obstacles.
 */
export class BaseComponent {
  /** The field of the entity that holds this kind of component; every subclass names its own. */
  static readonly field: string = ''

  entity!: CoreEntity
  engine!: ECSEngine
  /** True while the component is part of an engine. Scripts lower it to keep systems off the component. */
  childValidate = false

  /** The component has come into an engine, with its entity or later. */
  initComponent(engine: ECSEngine): void {
    this.engine = engine
    this.childValidate = true
  }

  /** Copies the fields, through their setters. */
  setData(data: object): void {
    Object.assign(this, data)
  }

  dispose(): void {
    this.childValidate = false
  }
}
