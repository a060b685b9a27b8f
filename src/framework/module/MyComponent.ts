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
    // Made on first use. A base constructor may have set them already, and no child of the same name may fill them.
    private timers?: Timers = this.timers
    private fingerTips?: FingerTips = this.fingerTips
    private lastFrame?: number = this.lastFrame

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
      const dt = (time - (this.lastFrame ?? time)) / 1000
      this.lastFrame = time
      this.timers?.run(dt)
      this.fingerTips?.follow()
      this.onFrame(dt)
    }

    // --- timers, all in ms

    scheduleOnce(cb: TimerCallback, delay = 0, thisObj?: object): TimerCallback {
      return this.timerList().once(cb, delay, thisObj).cb
    }

    schedule(cb: TimerCallback, interval: number, thisObj?: object): void {
      this.timerList().every(cb, interval, thisObj)
    }

    /** Every frame for that long; on its last one `endcb` comes first. */
    scheduleUpdate(cb: TimerCallback, duration: number, thisObj?: object, endcb?: () => void): TimerEntry {
      return this.timerList().during(cb, duration, thisObj, endcb)
    }

    unschedule(what: TimerCallback | TimerEntry, thisObj?: object): void {
      this.timers?.remove(what, thisObj)
    }

    unScheduleAll(): void {
      this.timers?.clear()
    }

    sleep(ms: number): Promise<void> {
      return new Promise((done) => this.scheduleOnce(() => done(), ms))
    }

    private timerList(): Timers {
      this.timers ??= new Timers()
      return this.timers
    }

    // --- the pointing finger

    /** The finger stands on the visible target of the highest priority. In `container`, or in this object. */
    addFingerTip<Key extends FingerKey>(target: Key, priority = 0, scale = 1, container: FuiComponent | null = null, getPos?: FingerPlace<Key>): void {
      this.fingerTips ??= new FingerTips(this)
      this.fingerTips.add(target, priority, scale, container, getPos as FingerPlace | undefined)
    }

    removeFingerTip(target: FingerKey): void {
      this.fingerTips?.remove(target)
    }

    orderFingerTip(): void {
      this.fingerTips?.order()
    }

    /** The avatar with its frame and the noble mark. */
    setUserAvatar(holder: FuiObject, user: AvatarOwner): void {
      moduleHooks.showAvatar(holder, user)
    }

    protected override onDestroy(): void {
      this.fingerTips?.dispose()
      this.timers?.clear()
      super.onDestroy()
    }
  }
}
