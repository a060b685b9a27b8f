import { fingerSpot } from '#framework/module/fingerSpot'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

/** What a place function may answer; nothing counts as shown. An object is shown while it can be seen, whatever the answer. */
export enum FingerState {
  SHOWN,
  HIDDEN,
  /** The target is taken off the list. */
  GONE,
}

/** An object, or whatever its place function understands: the number of a list's row. */
export type FingerKey = FuiObject | number | string

/** Writes where the finger belongs into `out`: a point of the screen for a finger with a container, else of the object that has the finger. */
export type FingerPlace<Key extends FingerKey = FingerKey> = (target: Key, out: Vec2) => FingerState | undefined

const scratch: Vec2 = { x: 0, y: 0 }

interface FingerTarget {
  comp: FingerKey
  priority: number
  scale: number
  /** In which the finger hangs; null: the object that has the finger. */
  container: FuiComponent | null
  getPos: FingerPlace | undefined
  /** The finger's place in its container. */
  pos: Vec2
  /** The target's place in the owner: of two targets with equal priority, the upper left one gets the finger. */
  globalPos: Vec2
  visible: boolean
}

/** One pointing finger for several targets of an object: it stands on the most important of those that can be seen. */
export class FingerTips {
  readonly fingerList: FingerTarget[] = []
  finger: FuiObject | null = null

  constructor(private readonly owner: FuiComponent) {}

  add(comp: FingerKey, priority: number, scale: number, container: FuiComponent | null, getPos: FingerPlace | undefined): void {
    const settings = { priority: priority || 0, scale: scale || 1, container, getPos }
    const known = this.fingerList.find((target) => target.comp === comp)
    if (known) Object.assign(known, settings)
    else this.fingerList.push({ comp, ...settings, pos: { x: 0, y: 0 }, globalPos: { x: 0, y: 0 }, visible: false })
    this.order()
  }

  remove(comp: FingerKey): void {
    const at = this.fingerList.findIndex((target) => target.comp === comp)
    if (at < 0) return
    this.fingerList.splice(at, 1)
    this.order()
  }

  /** Looks again at what can be seen, and puts the finger on the first target. */
  order(): void {
    const left = this.fingerList.filter((target) => this.look(target))
    left.sort(compare)
    this.fingerList.splice(0, this.fingerList.length, ...left)
    const [first] = left
    if (first?.visible) this.point(first)
    else if (this.finger) this.finger.visible = false
  }

  /** Runs each frame, because targets move, and another one takes over when the first is hidden. */
  follow(): void {
    const [first] = this.fingerList
    if (!first || !this.liveFinger()?.visible) return
    if (!isHidden(first.comp) && this.place(first) === FingerState.SHOWN) this.point(first)
    else this.order()
  }

  dispose(): void {
    this.finger?.dispose()
    this.finger = null
    this.fingerList.length = 0
  }

  /** false: the target is gone for good. */
  private look(target: FingerTarget): boolean {
    const { comp } = target
    if (comp instanceof FuiObject && comp.isDisposed) return false
    const state = this.place(target)
    target.visible = comp instanceof FuiObject ? !isHidden(comp) : state === FingerState.SHOWN
    return state !== FingerState.GONE
  }

  private place({ comp, container, getPos, pos, globalPos }: FingerTarget): FingerState {
    if (getPos) {
      const state = getPos(comp, pos) ?? FingerState.SHOWN
      container?.globalToLocal(pos.x, pos.y, pos)
      return state
    }
    if (!(comp instanceof FuiObject)) return FingerState.HIDDEN
    comp.localToGlobal(comp.width / 2, comp.height / 2, scratch)
    this.owner.globalToLocal(scratch.x, scratch.y, globalPos)
    const spot = fingerSpot(comp)
    comp.localToGlobal(spot.x, spot.y, scratch)
    ;(container ?? this.owner).globalToLocal(scratch.x, scratch.y, pos)
    return FingerState.SHOWN
  }

  private point({ container, pos, scale }: FingerTarget): void {
    const parent = container ?? this.owner
    this.finger = this.liveFinger() ?? moduleHooks.createFinger(parent)
    if (!this.finger) return
    if (this.finger.parent !== parent) parent.addChild(this.finger)
    this.finger.setPosition(pos.x, pos.y)
    this.finger.setScale(scale, scale)
    this.finger.visible = true
  }

  /** The finger, unless it was disposed together with a container that was cleared. */
  private liveFinger(): FuiObject | null {
    if (this.finger?.isDisposed) this.finger = null
    return this.finger
  }
}

function compare(a: FingerTarget, b: FingerTarget): number {
  return Number(b.visible) - Number(a.visible) || b.priority - a.priority || a.globalPos.y - b.globalPos.y || a.globalPos.x - b.globalPos.x
}

function isHidden(target: FingerKey): boolean {
  return target instanceof FuiObject && !target.node.activeInHierarchy
}
