import type { RawTouch } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

export const FuiEvents = {
  TOUCH_BEGIN: 'ui-touch-begin',
  TOUCH_MOVE: 'ui-touch-move',
  TOUCH_END: 'ui-touch-end',
  TOUCH_CANCEL: 'ui-touch-cancel',
  CLICK: 'ui-click',
  ROLL_OVER: 'ui-roll-over',
  ROLL_OUT: 'ui-roll-out',
  WHEEL: 'ui-wheel',
  SIZE_CHANGED: 'ui-size-changed',
  POSITION_CHANGED: 'ui-position-changed',
  /** The player changed a button, slider or combo box; never code. */
  STATUS_CHANGED: 'ui-status-changed',
  /** Rich text; detail = the link's value. */
  LINK: 'ui-link',
  /** List; detail = the row. */
  ITEM_CLICK: 'ui-item-click',
  SCROLL: 'ui-scroll',
  SCROLL_END: 'ui-scroll-end',
  PULL_UP_RELEASE: 'ui-pull-up-release',
  REACHED_START: 'ui-reached-start',
  REACHED_MIDDLE: 'ui-reached-middle',
  REACHED_END: 'ui-reached-end',
} as const

const own: ReadonlySet<string> = new Set(Object.values(FuiEvents))

/** Types that UI objects keep for themselves; all others live on their nodes. */
export function isUiEvent(type: string): boolean {
  return own.has(type)
}

export interface FuiEventInfo {
  /** Screen point, y down. */
  pos?: Vec2
  id?: number
  button?: number
  wheelDelta?: number
  detail?: unknown
  touch?: RawTouch | null
}

/** What all objects that hear one event have in common. */
interface Course {
  stopped: boolean
  captors: FuiObject[]
}

/**
 * Whoever sends one makes it with the deepest object (`new FuiEvent(type, initiator, info)`) and hands it
 * to `fuiEmit` of one object after another until `fuiStopped`. Each object hears a copy of its own, so that
 * an event read from a later timer still names the object that was listened on.
 */
export class FuiEvent {
  /** Node of the object listened on; its name tells the button. */
  readonly currentTarget: SceneNode
  readonly pos: Vec2
  readonly id: number
  /** 0 left or touch, 2 right, -1 none. */
  readonly button: number
  readonly wheelDelta: number
  // biome-ignore lint/suspicious/noExplicitAny: every custom event has a detail of its own
  readonly detail: any
  /** The engine's own record, y up. */
  readonly touch: RawTouch | null

  constructor(
    readonly type: string,
    /** The deepest object hit. */
    readonly initiator: FuiObject,
    private readonly info: FuiEventInfo = {},
    /** The object listened on. */
    readonly sender: FuiObject = initiator,
    private readonly course: Course = { stopped: false, captors: [] },
  ) {
    this.currentTarget = sender.node
    this.pos = { x: info.pos?.x ?? 0, y: info.pos?.y ?? 0 }
    this.id = info.id ?? -1
    this.button = info.button ?? -1
    this.wheelDelta = info.wheelDelta ?? 0
    this.detail = info.detail
    this.touch = info.touch ?? null
  }

  /** Parents further up don't hear the event. */
  stopPropagation(): void {
    this.course.stopped = true
  }

  /** To be called on a touch begin: this object then hears the moves and the end of the touch, wherever the finger is. */
  captureTouch(): void {
    if (!this.course.captors.includes(this.sender)) this.course.captors.push(this.sender)
  }

  get fuiStopped(): boolean {
    return this.course.stopped
  }

  /** Objects whose listeners called `captureTouch`. */
  get fuiCaptors(): readonly FuiObject[] {
    return this.course.captors
  }

  /** The same event as another object on its way hears it. */
  fuiAt(sender: FuiObject): FuiEvent {
    return sender === this.sender ? this : new FuiEvent(this.type, this.initiator, this.info, sender, this.course)
  }
}
