import { applyBindings, BindFuiNameToMember } from '#framework/module/bindings'
import type { FingerKey, FingerPlace } from '#framework/module/FingerTips'
import { FingerTips } from '#framework/module/FingerTips'
import type { AvatarOwner } from '#framework/module/moduleHooks'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { TimerCallback, TimerEntry } from '#framework/module/Timers'
import { Timers } from '#framework/module/Timers'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

// biome-ignore lint/suspicious/noExplicitAny: what a mixin has to accept
type ComponentClass = new (...args: any[]) => FuiComponent

/**
 * Gives a class of the UI its named children as members, what it declares with `@Click` and `@Controller`, timers,
 * finger hints and a hook for every frame: `class Row extends MyComponent(FuiButton)`. Time stands still for an object
 * that isn't shown.
 */
export function MyComponent<B extends ComponentClass>(Base: B) {
  return class extends Base {
    // Made on first use, and declared without initialisers, which would overwrite what a base constructor has set.
    private _timers?: Timers
    private _fingers?: FingerTips
    private _lastFrame?: number

    override onConstruct(): void {
      super.onConstruct()
      this.bindMembers()
    }

    /** Only needed by objects that aren't made from a package item. */
    protected bindMembers(): void {
      BindFuiNameToMember(this, this)
      applyBindings(this)
    }

    /** Every frame; seconds since the one before, 0 at first. */
    onFrame(_dt: number): void {}

    override onUpdate(frameTime: number): void {
      super.onUpdate(frameTime)
      const time = now()
      const dt = (time - (this._lastFrame ?? time)) / 1000
      this._lastFrame = time
      this._timers?.run(dt)
      this._fingers?.follow()
      this.onFrame(dt)
    }

    // --- timers, all in ms

    scheduleOnce(cb: TimerCallback, delay = 0, thisObj?: object): TimerCallback {
      return this._timerList().once(cb, delay, thisObj).cb
    }

    schedule(cb: TimerCallback, interval: number, thisObj?: object): void {
      this._timerList().every(cb, interval, thisObj)
    }

    /** Every frame for that long; on its last one `endcb` comes first. */
    scheduleUpdate(cb: TimerCallback, duration: number, thisObj?: object, endcb?: () => void): TimerEntry {
      return this._timerList().during(cb, duration, thisObj, endcb)
    }

    unschedule(what: TimerCallback | TimerEntry, thisObj?: object): void {
      this._timers?.remove(what, thisObj)
    }

    unScheduleAll(): void {
      this._timers?.clear()
    }

    sleep(ms: number): Promise<void> {
      return new Promise((done) => this.scheduleOnce(() => done(), ms))
    }

    private _timerList(): Timers {
      this._timers ??= new Timers()
      return this._timers
    }

    // --- the pointing finger

    /** The finger stands on the visible target of the highest priority. In `container`, or in this object. */
    addFingerTip<Key extends FingerKey>(target: Key, priority = 0, scale = 1, container: FuiComponent | null = null, getPos?: FingerPlace<Key>): void {
      this._fingers ??= new FingerTips(this)
      this._fingers.add(target, priority, scale, container, getPos as FingerPlace | undefined)
    }

    removeFingerTip(target: FingerKey): void {
      this._fingers?.remove(target)
    }

    orderFingerTip(): void {
      this._fingers?.order()
    }

    /** The avatar with its frame and the noble mark. */
    setUserAvatar(holder: FuiObject, user: AvatarOwner): void {
      moduleHooks.showAvatar(holder, user)
    }

    protected override onDestroy(): void {
      this._fingers?.dispose()
      this._timers?.clear()
      super.onDestroy()
    }
  }
}
