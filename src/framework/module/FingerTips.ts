import { fingerSpot } from '#framework/module/fingerSpot'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

/** Returned by a `FingerPlace`. undefined means `SHOWN`. For a target that is an object, its own visibility decides instead. */
export enum FingerState {
  SHOWN,
  HIDDEN,
  /** The target no longer exists and is removed from the list. */
  GONE,
}

/** An object, or a value that the target's `FingerPlace` understands, such as the index of a list's row. */
export type FingerKey = FuiObject | number | string

/** Writes the finger's position into `out`: in coordinates of the screen if the finger has a container, else of the object that owns the finger. */
export type FingerPlace<Key extends FingerKey = FingerKey> = (target: Key, out: Vec2) => FingerState | undefined

const scratch: Vec2 = { x: 0, y: 0 }

interface FingerTarget {
  comp: FingerKey
  priority: number
  scale: number
  /** The finger's parent; null: the object that owns the finger. */
  container: FuiComponent | null
  getPos: FingerPlace | undefined
  /** The finger's position in its parent. */
  pos: Vec2
  /** The target's position in the owner. Of two targets with equal priority, the upper left one gets the finger. */
  globalPos: Vec2
  visible: boolean
}

/** One pointing finger for several targets. It points at the visible target with the highest priority. */
export class FingerTips {
  readonly fingerList: FingerTarget[] = []
  finger: FuiObject | null = null
  private hasLeft = false

  constructor(private readonly owner: FuiComponent) {}

  add(comp: FingerKey, priority: number, scale: number, container: FuiComponent | null, getPos: FingerPlace | undefined): void {
    const settings = { priority: priority || 0, scale: scale || 1, container, getPos }
    const known = this.fingerList.find((target) => target.comp === comp)
    if (known) Object.assign(known, settings)
    else this.fingerList.push({ comp, ...settings, pos: { x: 0, y: 0 }, globalPos: { x: 0, y: 0 }, visible: false })
    this.order()
  }

  remove(comp: FingerKey): void {
    const index = this.fingerList.findIndex((target) => target.comp === comp)
    if (index < 0) return
    this.fingerList.splice(index, 1)
    this.order()
  }

  /** Updates and sorts the targets, and shows the finger at the first one. */
  order(): void {
    this.hasLeft = false
    const remaining = this.fingerList.filter((target) => this.updateTarget(target))
    remaining.sort(compare)
    this.fingerList.splice(0, this.fingerList.length, ...remaining)
    const [first] = remaining
    if (first?.visible) this.showFinger(first)
    else if (this.finger) this.finger.visible = false
  }

  /** Called in each frame: follows a target that moves, and goes to the next one when it is hidden. */
  follow(): void {
    if (this.hasLeft) this.order()
    const [first] = this.fingerList
    if (!first || !this.existingFinger()?.visible) return
    if (!isHidden(first.comp) && this.updatePosition(first) === FingerState.SHOWN) this.showFinger(first)
    else this.order()
  }

  /** Called when the owner is hidden: a finger on another layer would stay over the next screen. It comes back with the owner. */
  leave(): void {
    const finger = this.existingFinger()
    if (!finger?.visible || finger.isWithin(this.owner)) return
    finger.visible = false
    this.hasLeft = true
  }

  dispose(): void {
    this.finger?.dispose()
    this.finger = null
    this.fingerList.length = 0
  }

  /** false: the target no longer exists. */
  private updateTarget(target: FingerTarget): boolean {
    const { comp } = target
    if (comp instanceof FuiObject && comp.isDisposed) return false
    const state = this.updatePosition(target)
    target.visible = comp instanceof FuiObject ? !isHidden(comp) : state === FingerState.SHOWN
    return state !== FingerState.GONE
  }

  private updatePosition({ comp, container, getPos, pos, globalPos }: FingerTarget): FingerState {
    if (getPos) {
      const state = getPos(comp, pos) ?? FingerState.SHOWN
      container?.globalToLocal(pos.x, pos.y, pos)
      return state
    }
    if (!(comp instanceof FuiObject)) return FingerState.HIDDEN
    comp.localToGlobal(comp.width / 2, comp.height / 2, scratch)
    this.owner.globalToLocal(scratch.x, scratch.y, globalPos)
    Object.assign(pos, fingerSpot(comp, container ?? this.owner))
    return FingerState.SHOWN
  }

  private showFinger({ container, pos, scale }: FingerTarget): void {
    const parent = container ?? this.owner
    this.finger = this.existingFinger() ?? moduleHooks.createFinger(parent)
    if (!this.finger) return
    if (this.finger.parent !== parent) parent.addChild(this.finger)
    this.finger.setPosition(pos.x, pos.y)
    this.finger.setScale(scale, scale)
    this.finger.visible = true
  }

  /** null also for a finger that was disposed together with its container. */
  private existingFinger(): FuiObject | null {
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
