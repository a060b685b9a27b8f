/*
 * Gives the gym's components a bus of their own, found by the module's id. A subclass declares its
 * handlers as `$` fields and gets them connected here.
 */
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { declaredInterests } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'

export const gymBus = () => LocalEventDispatcher.getInst(UIDefine.TrainingGym)

/** A component that gets its notifications from the gym's bus, from its construction until it is disposed. */
export class GymView extends MyFuiComponent {
  private readonly gymBus = gymBus()

  override onConstruct(): void {
    super.onConstruct()
    for (const name of declaredInterests(this)) this.gymBus.addEventListener(name, this.handlerOf(name), this)
  }

  override dispose(): void {
    // Name, function and owner must be the same as when adding. So a `$` field mustn't be
    // reassigned in between.
    for (const name of declaredInterests(this)) this.gymBus.removeEventListener(name, this.handlerOf(name), this)
    super.dispose()
  }

  private handlerOf(name: string): (body: unknown) => void {
    return Reflect.get(this as object, `$${name}`)
  }
}
