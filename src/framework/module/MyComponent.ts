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
 * Adds to a UI class: named children as members, the bindings of `@Click` and `@Controller`, timers, a pointing finger
 * and a method for every frame. `class Row extends MyComponent(FuiButton)`. Timers and frames pause while the object
 * isn't shown.
 */
export function MyComponent<B extends ComponentClass>(Base: B) {
  return class extends Base {
    // Made on first use. `this.timers` keeps what a base constructor may have set. Fields with an initialiser aren't filled by children of their name.
    private timers?: Timers = this.timers
    private fingerTips?: FingerTips = this.fingerTips
    private lastFrame?: number = this.lastFrame
    private requests?: Set<string> = this.requests

    override onConstruct(): void {
      super.onConstruct()
      this.bindMembers()
    }

    /** Call it yourself only in objects that aren't made from a package's item. */
    protected bindMembers(): void {
      BindFuiNameToMember(this, this)
      applyBindings(this)
    }

    /** Called in every frame, with the seconds since the one before; 0 in the first. */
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

    override onDisable(): void {
      super.onDisable()
      this.fingerTips?.leave()
    }

    // --- timers, all in ms

    scheduleOnce(cb: TimerCallback, delay = 0, thisObj?: object): TimerCallback {
      return this.timerList().once(cb, delay, thisObj).cb
    }

    /** For what is shown only for a while: the time begins with the next frame. A page in the background draws none, and its player sees nothing. */
    scheduleWhenSeen(cb: TimerCallback, delay: number): void {
      this.scheduleOnce(() => this.scheduleOnce(cb, delay))
    }

    schedule(cb: TimerCallback, interval: number, thisObj?: object): void {
      this.timerList().every(cb, interval, thisObj)
    }

    /** Calls `cb` in every frame during that time. In the last frame `endcb` is called before it. */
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

    // --- requests

    /**
     * Sends a request, unless the one of that name is still under way: then the result is undefined. The name holds what
     * the request is about (`follow ${userID}`), because the next tap may be for another player.
     */
    protected async guarded<R>(name: string, request: () => Promise<R>): Promise<R | undefined> {
      this.requests ??= new Set()
      const { requests } = this
      if (requests.has(name)) return undefined
      requests.add(name)
      try {
        return await request()
      } finally {
        requests.delete(name)
      }
    }

    /** Whether the request of that name waits for its answer. */
    protected isUnderWay(name: string): boolean {
      return this.requests?.has(name) ?? false
    }

    // --- the pointing finger

    /** The finger points at the visible target with the highest priority. `container`: the finger's parent, by default this object. */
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

    /** Shows the avatar in `holder`, with its frame and the VIP mark. */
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
