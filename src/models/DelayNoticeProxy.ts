import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { DelayHandler } from '#models/DelayNoticeItem'
import { DelayNoticeItem } from '#models/DelayNoticeItem'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { Notification } from '#platform/notify/Notification'

export type DelayState = 'STATE_NORMAL' | 'STATE_LOGIN' | 'STATE_SETTLEMENT'

/**
 * Popups that must not overlap come one at a time, from three queues that know nothing of each other. Whoever adds an
 * entry sees to it that its cookie is deleted: by hand, or as `delayCookie` of the module that it opens.
 */
export class DelayNoticeProxy extends BaseProxy {
  static override readonly NAME = 'DelayNoticeProxy'
  /** Ordinary life in the lobby. */
  static readonly STATE_NORMAL = 'STATE_NORMAL'
  /** The lobby's opening and what greets the player. */
  static readonly STATE_LOGIN = 'STATE_LOGIN'
  /** The screens after a battle. */
  static readonly STATE_SETTLEMENT = 'STATE_SETTLEMENT'

  /** What an entry does in its turn: send a notification, or call a handler. */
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

  /** In an idle queue the handler has run when this returns. */
  addDelayHandler(handler: DelayHandler, thisObj?: object | null, state: DelayState = DelayNoticeProxy.STATE_NORMAL): number | undefined {
    return this.queue(state)?.addDelayHandler(handler, thisObj)
  }

  addDelayNotice(notice: Notification, state: DelayState = DelayNoticeProxy.STATE_NORMAL): number | undefined {
    return this.queue(state)?.addDelayNotice(notice)
  }

  /** Ends the entry, wherever it is; a cookie that has gone already changes nothing. */
  delDelayNotice(cookie: number | null | undefined): boolean {
    if (!cookie) return false
    for (const queue of this.queues.values()) if (queue.delDelayNotice(cookie)) return true
    return false
  }

  /** false once the entry has ended or its queue was emptied. */
  hasCookie(cookie: number): boolean {
    return [...this.queues.values()].some((queue) => queue.hasCookie(cookie))
  }

  /** Nothing is shown, on its way or waiting. */
  isIdle(state: DelayState): boolean {
    return this.queue(state)?.isIdle ?? true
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
