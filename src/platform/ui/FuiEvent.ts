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
  /** The player has changed a button, slider or combo box. Not sent for changes by code. */
  STATUS_CHANGED: 'ui-status-changed',
  /** Of rich texts, with the link's value as detail. */
  LINK: 'ui-link',
  /** Of lists, with the row as detail. */
  ITEM_CLICK: 'ui-item-click',
  SCROLL: 'ui-scroll',
  SCROLL_END: 'ui-scroll-end',
  PULL_UP_RELEASE: 'ui-pull-up-release',
  REACHED_START: 'ui-reached-start',
  REACHED_MIDDLE: 'ui-reached-middle',
  REACHED_END: 'ui-reached-end',
} as const

const own: ReadonlySet<string> = new Set(Object.values(FuiEvents))

/** UI events have listeners on the UI object; listeners of all other types are on its node. */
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

/** State that is shared by all copies of one event. */
interface Course {
  stopped: boolean
  captors: FuiObject[]
}

/**
 * To send one, create it for the deepest object (`new FuiEvent(type, initiator, info)`) and pass it to `fuiEmit` of one
 * object after another until `fuiStopped`. Each object gets a copy of its own, because handlers may keep it and read
 * `sender` later.
 */
export class FuiEvent {
  /** The node of `sender`. Its name tells which button was pressed. */
  readonly currentTarget: SceneNode
  readonly pos: Vec2
  readonly id: number
  /** 0: a finger or the left button, 2: right, -1: none. */
  readonly button: number
  readonly wheelDelta: number
  // biome-ignore lint/suspicious/noExplicitAny: every custom event has a detail of its own
  readonly detail: any
  /** The engine's touch, with y up. */
  readonly touch: RawTouch | null

  constructor(
    readonly type: string,
    /** The deepest object under the finger. */
    readonly initiator: FuiObject,
    private readonly info: FuiEventInfo = {},
    /** The object whose listener runs. */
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

  /** The parents don't get the event. */
  stopPropagation(): void {
    this.course.stopped = true
  }

  /** Call it when a touch begins: `sender` then gets the moves and the end of this touch wherever the finger is. */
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

  /** A copy of the event for another object. */
  fuiAt(sender: FuiObject): FuiEvent {
    return sender === this.sender ? this : new FuiEvent(this.type, this.initiator, this.info, sender, this.course)
  }
}
