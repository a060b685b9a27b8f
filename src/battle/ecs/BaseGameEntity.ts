import type { BaseComponent, ComponentClass } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/** The engine that contains an entity. It is notified of changes. */
export interface EntityHolder {
  keyChanged(entity: BaseGameEntity, oldKey: string): void
  componentAdded(entity: BaseGameEntity, component: BaseComponent): void
  componentRemoved(entity: BaseGameEntity, component: BaseComponent): void
}

type ComponentFields = Record<string, BaseComponent | undefined>

/** An entity has a key and components. Each component is in the field that its class names. */
export class BaseGameEntity {
  /** Identifies one use of a pooled entity. Code that keeps an entity across frames also has to keep and compare this. */
  hashCode = ''
  /** In the order in which they were added. */
  readonly components: BaseComponent[] = []
  /** The engine that contains the entity now. */
  holder: EntityHolder | undefined = undefined
  private currentKey = ''

  get key(): string {
    return this.currentKey
  }

  set key(key: string) {
    const oldKey = this.currentKey
    this.currentKey = String(key)
    if (oldKey !== this.currentKey) this.holder?.keyChanged(this, oldKey)
  }

  /** False before the entity is added and once its removal has begun. */
  get isAlive(): boolean {
    return this.holder !== undefined
  }

  getComponent<C extends BaseComponent>(type: ComponentClass<C>): C | undefined {
    return this.fields[type.field] as C | undefined
  }

  addComponent<C extends BaseComponent>(component: C): C {
    const type = classOf(component)
    if (this.fields[type.field]) throw new Error(`已经存在对应${type.name}的组件，不能重复添加`)
    this.fields[type.field] = component
    this.components.push(component)
    component.entity = this as BaseGameEntity as CoreEntity
    this.holder?.componentAdded(this, component)
    return component
  }

  /** Removes and disposes the component, if the entity has it. */
  removeComponent(which: BaseComponent | ComponentClass): void {
    const { field } = typeof which === 'function' ? which : classOf(which)
    const component = this.fields[field]
    if (!component) return
    this.fields[field] = undefined
    this.components.splice(this.components.indexOf(component), 1)
    if (this.holder) this.holder.componentRemoved(this, component)
    else component.dispose()
  }

  /** Called by the engine after it has disposed of the components. */
  forgetComponents(): void {
    for (const component of this.components) this.fields[classOf(component).field] = undefined
    this.components.length = 0
  }

  private get fields(): ComponentFields {
    return this as unknown as ComponentFields
  }
}

function classOf(component: BaseComponent): ComponentClass {
  return component.constructor as ComponentClass
}
