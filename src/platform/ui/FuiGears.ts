/**
 * What controllers change on an object: whether it is shown, and its gears. A gear stores one property for each page.
 * What code writes while a page is shown is stored for that page.
 */
import { easingOf } from '#platform/engine/easing'
import type { ValueTween } from '#platform/engine/tween'
import { tweenValue } from '#platform/engine/tween'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController, PageBound } from '#platform/ui/FuiController'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { GearData, GearKind, GearValues, ObjectData, Pair } from '#platform/ui/format'
import { Color } from '#platform/util/Color'

/** Above 0 while components are being built, when gears don't tween. Builders add 1 and subtract it when they are done. */
export const building = { depth: 0 }

interface Property<V> {
  read(object: FuiObject): V
  write(object: FuiObject, value: V): void
  /** The package's value as it is written. */
  fromPackage?(object: FuiObject, value: V): V
  /** Interpolates between two values. Properties without it never tween. */
  mix?(from: V, to: V, t: number): V
}

const between = (from: number, to: number, t: number) => from + (to - from) * t
const pairBetween = (from: Pair, to: Pair, t: number): Pair => [between(from[0], to[0], t), between(from[1], to[1], t)]

const PROPERTIES: { [K in GearKind]: Property<GearValues[K]> } = {
  position: {
    read: (object) => [object.x, object.y],
    write: (object, [x, y]) => object.setPosition(x, y),
    mix: pairBetween,
  },
  size: {
    read: (object) => [object.width, object.height],
    write: (object, [width, height]) => object.setSize(width, height),
    mix: pairBetween,
  },
  look: {
    read: (object) => ({ alpha: object.alpha, turn: object.rotation, gray: object.grayed, touch: object.touchable }),
    write(object, { alpha, turn, gray, touch }) {
      if (alpha !== undefined) object.alpha = alpha
      if (turn !== undefined) object.rotation = turn
      if (gray !== undefined) object.grayed = gray
      if (touch !== undefined) object.touchable = touch
    },
    mix: (from, to, t) => ({ ...to, alpha: between(from.alpha ?? 1, to.alpha ?? 1, t), turn: between(from.turn ?? 0, to.turn ?? 0, t) }),
  },
  color: {
    read: (object) => object.color.toHex(),
    write(object, value) {
      object.color = value
    },
    mix(from, to, t) {
      const a = Color.fromHex(from)
      const b = Color.fromHex(to)
      return new Color(Math.round(between(a.r, b.r, t)), Math.round(between(a.g, b.g, t)), Math.round(between(a.b, b.b, t))).toHex()
    },
  },
  clip: {
    read: (object) => ({ frame: (object as FuiMovieClip).frame, playing: (object as FuiMovieClip).playing }),
    write: (object, value) => {
      Object.assign(object, value)
    },
  },
  text: {
    read: (object) => object.writtenText,
    write(object, value) {
      object.text = value
    },
    fromPackage: (object, value) => object.fuiFromPackage(String(value)),
  },
  icon: {
    read: (object) => object.icon,
    write(object, value) {
      object.icon = value
    },
  },
  fontSize: {
    read: (object) => (object as FuiTextField).fontSize,
    write(object, value) {
      ;(object as FuiTextField).fontSize = value
    },
  },
}

/** Adds members that the page's record leaves out, from the default. */
function fillMissing<V>(value: V, otherwise: V): V {
  const isRecord = Object.getPrototypeOf(value) === Object.prototype
  return isRecord ? { ...otherwise, ...value } : value
}

/**
 * Code has written one member of a record that was being tweened. That member keeps the written value; the others jump
 * to the end of the tween. `last`: what the tween had written.
 */
function finishOtherMembers<V>(now: V, last: V, wanted: V): V {
  if (typeof now !== 'object' || now === null) return now
  const value = Object.assign(Array.isArray(now) ? [] : {}, now) as Record<string, unknown>
  for (const key of Object.keys(value)) {
    if (value[key] === (last as Record<string, unknown>)[key]) value[key] = (wanted as Record<string, unknown>)[key]
  }
  return value as V
}

class Gear<K extends GearKind = GearKind> implements PageBound {
  private readonly property: Property<GearValues[K]>
  private readonly pages = new Map<string, GearValues[K]>()
  private defaultValue: GearValues[K]
  private readonly seconds: number
  private readonly ease: string | undefined
  private tween: ValueTween | null = null
  /** `from`: where the tween began. `last`: what was last written. */
  private from: GearValues[K]
  private last: GearValues[K]
  /** True while the gear or a relation writes the property, which isn't stored for the page. */
  private isWriting = false

  constructor(
    kind: K,
    private readonly object: FuiObject,
    private readonly controller: FuiController,
    data: GearData<GearValues[K]>,
  ) {
    this.property = PROPERTIES[kind]
    this.from = this.property.read(object)
    this.last = this.from
    const read = (value: GearValues[K]) => this.property.fromPackage?.(object, value) ?? value
    this.defaultValue = data.otherwise === undefined ? this.from : fillMissing(read(data.otherwise), this.from)
    for (const [id, value] of Object.entries(data.pages)) this.pages.set(id, fillMissing(read(value), this.defaultValue))
    this.seconds = data.tween ?? 0
    this.ease = data.ease
    controller.fuiBind(this)
    this.write(this.pageValue())
  }

  fuiPageChanged(): void {
    this.stop()
    const { mix, read } = this.property
    const to = this.pageValue()
    if (!mix || this.seconds <= 0 || building.depth > 0) {
      this.write(to)
      return
    }
    this.from = read(this.object)
    this.tween = tweenValue(0, 1, this.seconds, {
      easing: easingOf(this.ease),
      // Reads the target each time, because a relation may move it during the tween.
      onStep: (t) => this.write(t === 1 ? this.pageValue() : mix(this.from, this.pageValue(), t)),
      onEnd: () => {
        this.tween = null
      },
    })
  }

  wrote(): void {
    if (this.isWriting) return
    let value = this.property.read(this.object)
    if (this.tween) {
      this.stop()
      value = finishOtherMembers(value, this.last, this.pageValue())
      this.write(value)
    }
    this.pages.set(this.controller.selectedPageId, value)
  }

  /** Moves the stored positions of all pages by the same distance. */
  follow(dx: number, dy: number, run: () => void): void {
    const along = (value: GearValues[K]) => [(value as Pair)[0] + dx, (value as Pair)[1] + dy] as GearValues[K]
    this.defaultValue = along(this.defaultValue)
    this.from = along(this.from)
    this.last = along(this.last)
    for (const [id, value] of this.pages) this.pages.set(id, along(value))
    this.withoutStoring(run)
  }

  dispose(): void {
    this.stop()
    this.controller.fuiUnbind(this)
  }

  private pageValue(): GearValues[K] {
    return this.pages.get(this.controller.selectedPageId) ?? this.defaultValue
  }

  private write(value: GearValues[K]): void {
    this.withoutStoring(() => this.property.write(this.object, value))
    this.last = this.property.read(this.object)
  }

  private withoutStoring(run: () => void): void {
    const before = this.isWriting
    this.isWriting = true
    try {
      run()
    } finally {
      this.isWriting = before
    }
  }

  private stop(): void {
    this.tween?.kill()
    this.tween = null
  }
}

/** The pages of a controller on which the object is shown. */
interface Condition {
  controller: FuiController
  pages: string[]
}

/** All that controllers change on one object. */
export class ObjectGears implements PageBound {
  private readonly conditions: Condition[] = []
  private readonly gears = new Map<GearKind, Gear>()
  private isAnimating = false

  constructor(private readonly object: FuiObject) {}

  addCondition(controller: FuiController, pages: string[]): void {
    this.conditions.push({ controller, pages })
    controller.fuiBind(this)
    this.fuiPageChanged()
  }

  addGear<K extends GearKind>(kind: K, controller: FuiController, data: GearData<GearValues[K]>): void {
    this.gears.set(kind, new Gear(kind, this.object, controller, data))
  }

  fuiPageChanged(): void {
    this.object.fuiSetOnPage(this.conditions.every(({ controller, pages }) => pages.includes(controller.selectedPageId)))
  }

  /** Called when code has written that property. */
  wrote(kind: GearKind): void {
    if (!this.isAnimating) this.gears.get(kind)?.wrote()
  }

  /** Writes without storing: values of an animation don't belong to the page. */
  animate(write: (object: FuiObject, value: never) => void, value: unknown): void {
    this.isAnimating = true
    try {
      write(this.object, value as never)
    } finally {
      this.isAnimating = false
    }
  }

  /** Called when a relation moves or resizes the object, which `run` does. */
  follow(kind: 'position' | 'size', dx: number, dy: number, run: () => void): void {
    const gear = this.gears.get(kind)
    if (gear) gear.follow(dx, dy, run)
    else run()
  }

  dispose(): void {
    for (const { controller } of this.conditions) controller.fuiUnbind(this)
    for (const gear of this.gears.values()) gear.dispose()
    this.gears.clear()
  }
}

function bind(object: FuiObject, data: ObjectData, component: FuiComponent): void {
  object.fuiGears ??= new ObjectGears(object)
  for (const [name, ...pages] of data.show ?? []) {
    const controller = component.findController(name)
    if (controller) object.fuiGears.addCondition(controller, pages)
  }
  for (const [kind, gear] of Object.entries(data.gears ?? {})) {
    const controller = component.findController(gear.by)
    if (controller) object.fuiGears.addGear(kind as GearKind, controller, gear as GearData<GearValues[GearKind]>)
  }
}

/** Applies the package's page conditions and gears to a child. Those that name an unknown controller are ignored. */
export function bindGears(object: FuiObject, data: ObjectData, component: FuiComponent): void {
  if (data.show || data.gears) bind(object, data, component)
  object.fuiControllersReady(component)
}
