import type { AvatarOwner } from '#framework/module/moduleHooks'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

// biome-ignore lint/suspicious/noExplicitAny: what a mixin has to accept
type ComponentClass<T extends FuiComponent = FuiComponent> = new (...args: any[]) => T

/** `dt`: seconds since the last frame. */
export type TimerCallback = (dt: number) => void
export interface TimerEntry {
  cb: TimerCallback
}
/** Writes the finger's place into `out`; 1 hides it, 2 drops the target for good. */
export type FingerPlace = (target: FuiObject, out: Vec2) => number | boolean | undefined

/** Gives a class of the UI timers, finger hints and a hook for every frame: `class Row extends MyComponent(FuiButton)`. */
export function MyComponent<B extends ComponentClass>(Base: B) {
  return class extends Base {
    /** Every frame while it is shown; seconds. */
    onFrame(_dt: number): void {}

    /** Milliseconds; timers stand still while the object isn't shown. */
    scheduleOnce(cb: TimerCallback, _delay: number, _thisObj?: object): TimerCallback {
      return cb
    }
    schedule(_cb: TimerCallback, _interval: number, _thisObj?: object): void {}
    /** Every frame for that long, then `endcb`. */
    scheduleUpdate(cb: TimerCallback, _duration: number, _thisObj?: object, _endcb?: () => void): TimerEntry {
      return { cb }
    }
    unschedule(_entry: TimerCallback | TimerEntry, _thisObj?: object): void {}
    unScheduleAll(): void {}
    sleep(_ms: number): Promise<void> {
      return Promise.resolve()
    }

    addFingerTip(_target: FuiObject, _priority = 0, _scale = 1, _container: FuiComponent | null = null, _getPos?: FingerPlace): void {}
    removeFingerTip(_target: FuiObject): void {}
    orderFingerTip(): void {}

    setUserAvatar(_holder: FuiObject, _user: AvatarOwner): void {}
  }
}
