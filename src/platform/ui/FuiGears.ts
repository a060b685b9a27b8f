/**
 * What controllers steer on one object: whether it shows, and gears. A gear holds one property set by page;
 * what code writes while a page is shown belongs to that page.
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

/** Above 0 while a builder is at work: nothing tweens then. Builders raise it for as long as they run and lower it again. */
export const building = { depth: 0 }

interface Property<V> {
  read(object: FuiObject): V
  write(object: FuiObject, value: V): void
  /** A value between the two; without this function the property never tweens. */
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
    read: (object) => object.text,
    write(object, value) {
      object.text = value
    },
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

/** Pages that leave members of a record out take them from the default. */
function completed<V>(value: V, otherwise: V): V {
  const isRecord = typeof value === 'object' && !Array.isArray(value)
  return isRecord ? { ...otherwise, ...value } : value
}

/**
 * Code has written one member of a value that was being tweened: that member stays as written, the others jump to their targets. `last` is what
 * the tween had reached.
 */
function arrived<V>(now: V, last: V, wanted: V): V {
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
  private otherwise: GearValues[K]
  private readonly seconds: number
  private readonly ease: string | undefined
  private tween: ValueTween | null = null
  /** The value at which the tween began, and the one that it has reached. */
  private from: GearValues[K]
  private last: GearValues[K]
  /** The gear itself or a relation is writing, which is no new value for the page. */
  private applying = false

  constructor(
    kind: K,
    private readonly object: FuiObject,
    private readonly controller: FuiController,
    data: GearData<GearValues[K]>,
  ) {
    this.property = PROPERTIES[kind]
    this.from = this.property.read(object)
    this.last = this.from
    this.otherwise = completed(data.otherwise ?? this.from, this.from)
    for (const [id, value] of Object.entries(data.pages)) this.pages.set(id, completed(value, this.otherwise))
    this.seconds = data.tween ?? 0
    this.ease = data.ease
    controller.fuiBind(this)
    this.write(this.wanted())
  }

  fuiPageChanged(): void {
    this.stop()
    const { mix, read } = this.property
    const to = this.wanted()
    if (!mix || this.seconds <= 0 || building.depth > 0) {
      this.write(to)
      return
    }
    this.from = read(this.object)
    this.tween = tweenValue(0, 1, this.seconds, {
      easing: easingOf(this.ease),
      // Reads the target each time, because a relation may move it during the tween.
      onStep: (t) => this.write(t === 1 ? this.wanted() : mix(this.from, this.wanted(), t)),
      onEnd: () => {
        this.tween = null
      },
    })
  }

  wrote(): void {
    if (this.applying) return
    let value = this.property.read(this.object)
    if (this.tween) {
      this.stop()
      value = arrived(value, this.last, this.wanted())
      this.write(value)
    }
    this.pages.set(this.controller.selectedPageId, value)
  }

  /** Moves the values of all pages by the same distance. */
  follow(dx: number, dy: number, run: () => void): void {
    const along = (value: GearValues[K]) => [(value as Pair)[0] + dx, (value as Pair)[1] + dy] as GearValues[K]
    this.otherwise = along(this.otherwise)
    this.from = along(this.from)
    this.last = along(this.last)
    for (const [id, value] of this.pages) this.pages.set(id, along(value))
    this.guarded(run)
  }

  dispose(): void {
    this.stop()
    this.controller.fuiUnbind(this)
  }

  private wanted(): GearValues[K] {
    return this.pages.get(this.controller.selectedPageId) ?? this.otherwise
  }

  private write(value: GearValues[K]): void {
    this.guarded(() => this.property.write(this.object, value))
    this.last = this.property.read(this.object)
  }

  private guarded(run: () => void): void {
    const before = this.applying
    this.applying = true
    try {
      run()
    } finally {
      this.applying = before
    }
  }

  private stop(): void {
    this.tween?.kill()
    this.tween = null
  }
}

/** The object is shown on these pages of the controller. */
interface Condition {
  controller: FuiController
  pages: string[]
}

/** Everything on one object that controllers steer. */
export class ObjectGears implements PageBound {
  private readonly conditions: Condition[] = []
  private readonly gears = new Map<GearKind, Gear>()
  private animating = false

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

  /** Code wrote that property. */
  wrote(kind: GearKind): void {
    if (!this.animating) this.gears.get(kind)?.wrote()
  }

  /** For an animation's writes: what it has reached when the page turns isn't stored as that page's value. */
  animate(write: (object: FuiObject, value: never) => void, value: unknown): void {
    this.animating = true
    try {
      write(this.object, value as never)
    } finally {
      this.animating = false
    }
  }

  /** A relation moves or resizes the object by `run`. */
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

/** Ties a child to the controllers of the component around it. What names no controller is left out. */
export function bindGears(object: FuiObject, data: ObjectData, component: FuiComponent): void {
  if (data.show || data.gears) bind(object, data, component)
  object.fuiTied(component)
}
