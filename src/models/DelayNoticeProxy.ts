import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { DelayHandler } from '#models/DelayNoticeItem'
import { DelayNoticeItem } from '#models/DelayNoticeItem'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { Notification } from '#platform/notify/Notification'

export type DelayState = 'STATE_NORMAL' | 'STATE_LOGIN' | 'STATE_SETTLEMENT'

/**
 * Queues for popups that must not overlap. There are three, which don't wait for each other. Code that adds an entry has
 * to delete its cookie when the popup closes. For a module, give the cookie to it as `delayCookie`.
 */
export class DelayNoticeProxy extends BaseProxy {
  static override readonly NAME = 'DelayNoticeProxy'
  /** Popups in the lobby. */
  static readonly STATE_NORMAL = 'STATE_NORMAL'
  /** The lobby itself, and the popups after a login. */
  static readonly STATE_LOGIN = 'STATE_LOGIN'
  /** The screens after a battle. */
  static readonly STATE_SETTLEMENT = 'STATE_SETTLEMENT'

  /** Kinds of entries: one sends a notification, the other calls a handler. */
  static readonly TYPE_NOTICE = 'TYPE_NOTICE'
  static readonly TYPE_FUNCTION = 'TYPE_FUNCTION'

  /** The last cookie given out. 0 never is one. */
  static RanddomCookie = 0

  private readonly queues = new Map<string, DelayNoticeItem>(
    [DelayNoticeProxy.STATE_NORMAL, DelayNoticeProxy.STATE_LOGIN, DelayNoticeProxy.STATE_SETTLEMENT].map((state) => [
      state,
      new DelayNoticeItem(
        () => ++DelayNoticeProxy.RanddomCookie,
        () => this.facade,
      ),
    ]),
  )

  /** If the queue is empty, the handler is called at once. `missed`: called if the queue is emptied before its turn. */
  addDelayHandler(handler: DelayHandler, thisObj?: object | null, state: DelayState = DelayNoticeProxy.STATE_NORMAL, missed?: () => void): number | undefined {
    return this.queue(state)?.addDelayHandler(handler, thisObj, missed)
  }

  addDelayNotice(notice: Notification, state: DelayState = DelayNoticeProxy.STATE_NORMAL): number | undefined {
    return this.queue(state)?.addDelayNotice(notice)
  }

  /** Ends the entry, in whichever queue it is. An unknown cookie is ignored. */
  delDelayNotice(cookie: number | null | undefined): boolean {
    if (!cookie) return false
    for (const queue of this.queues.values()) if (queue.delDelayNotice(cookie)) return true
    return false
  }

  /** false once the entry has ended or its queue was emptied. */
  hasCookie(cookie: number): boolean {
    return [...this.queues.values()].some((queue) => queue.hasCookie(cookie))
  }

  /** Calls back as soon as the queue is empty, which may be at once. */
  whenIdle(state: DelayState, callback: () => void): void {
    this.queue(state)?.whenIdle(callback)
  }

  delDelayNoticeByState(state: DelayState): void {
    this.queue(state)?.delAllDelayNotice()
  }

  upDataDelayNotice(notice: Notification, state: DelayState = DelayNoticeProxy.STATE_NORMAL): boolean | undefined {
    return this.queue(state)?.upDataDelayNotice(notice)
  }

  onRefresh(state: DelayState = DelayNoticeProxy.STATE_NORMAL): void {
    this.queue(state)?.nextDelayNotice()
  }

  private queue(state: DelayState): DelayNoticeItem | undefined {
    const queue = this.queues.get(state)
    if (!queue) Log.e('DelayNoticeProxy', `不存在的队列：${state}`)
    return queue
  }
}

MVCMgr.enter('delayProxy', DelayNoticeProxy)
