import { Log } from '#common/Log'
import { reportError } from '#platform/engine/current'
import type { Facade } from '#platform/notify/Facade'
import type { Notification } from '#platform/notify/Notification'

/** Gets the cookie of its entry. The entry ends when the cookie is deleted. */
export type DelayHandler = (cookie: number) => unknown

export type DelayNoticeEntry =
  | { cookie: number; type: 'TYPE_FUNCTION'; data: DelayHandler; thisObj: object | null | undefined; missed: (() => void) | undefined }
  | { cookie: number; type: 'TYPE_NOTICE'; data: Notification }

const NONE = -1

/**
 * A queue of popups. Only the first entry runs, until its cookie is deleted. Then the next one starts. An entry may add
 * and delete entries while it is being started.
 */
export class DelayNoticeItem {
  private readonly m_pNoticeArr: DelayNoticeEntry[] = []
  private m_pCurCookie = NONE
  /** Called when the queue is empty. */
  private readonly idleCallbacks: (() => void)[] = []

  constructor(
    private readonly newCookie: () => number,
    private readonly facade: () => Facade,
  ) {}

  /** `missed`: called if the queue is emptied before the entry's turn. */
  addDelayHandler(data: DelayHandler, thisObj?: object | null, missed?: () => void): number {
    return this.add({ cookie: this.newCookie(), type: 'TYPE_FUNCTION', data, thisObj, missed })
  }

  /** When the entry's turn comes, the notification is sent with the body { cookie, dataObj }. */
  addDelayNotice(data: Notification): number {
    return this.add({ cookie: this.newCookie(), type: 'TYPE_NOTICE', data })
  }

  /** true: the cookie was in this queue. */
  delDelayNotice(cookie: number): boolean {
    const index = this.m_pNoticeArr.findIndex((entry) => entry.cookie === cookie)
    if (index < 0) return false
    Log.d('DelayNotice', 'del', cookie)
    this.m_pNoticeArr.splice(index, 1)
    if (this.m_pCurCookie === cookie) this.m_pCurCookie = NONE
    this.nextDelayNotice()
    this.checkIdle()
    return true
  }

  /** Empties the queue. The popup that is shown stays open. */
  delAllDelayNotice(): void {
    const waiting = this.m_pNoticeArr.splice(0).filter(({ cookie }) => cookie !== this.m_pCurCookie)
    this.m_pCurCookie = NONE
    for (const entry of waiting) if (entry.type === 'TYPE_FUNCTION') entry.missed?.()
    this.checkIdle()
  }

  /** Calls back as soon as the queue is empty, which may be at once. */
  whenIdle(callback: () => void): void {
    this.idleCallbacks.push(callback)
    this.checkIdle()
  }

  /** Whether the entry still waits or runs. */
  hasCookie(cookie: number): boolean {
    return this.m_pNoticeArr.some((entry) => entry.cookie === cookie)
  }

  /** Whether a notification of the same name is in the queue. */
  getIsAlreadyFlg(notice: Notification): boolean {
    return this.noticesLike(notice).length > 0
  }

  /** Replaces queued notifications of the same name by this one. true: there were any. */
  upDataDelayNotice(notice: Notification): boolean {
    const same = this.noticesLike(notice)
    for (const entry of same) entry.data = notice
    return same.length > 0
  }

  nextDelayNotice(): void {
    const entry = this.m_pNoticeArr[0]
    if (!entry || this.m_pCurCookie !== NONE) return
    this.m_pCurCookie = entry.cookie
    Log.d('DelayNotice', 'start', entry.cookie)
    try {
      this.run(entry)
    } catch (error) {
      reportError(error)
      // After an error the handler won't end its entry, and the others would wait for ever.
      this.delDelayNotice(entry.cookie)
    }
  }

  /** A callback may fill the queue again; then the others go on waiting. */
  private checkIdle(): void {
    while (this.m_pNoticeArr.length === 0 && this.idleCallbacks.length > 0) this.idleCallbacks.shift()?.()
  }

  private noticesLike({ name }: Notification): DelayNoticeEntry[] {
    return this.m_pNoticeArr.filter((entry) => entry.type === 'TYPE_NOTICE' && entry.data.name === name)
  }

  private add(entry: DelayNoticeEntry): number {
    Log.d('DelayNotice', 'add', entry.cookie)
    this.m_pNoticeArr.push(entry)
    this.nextDelayNotice()
    return entry.cookie
  }

  private run(entry: DelayNoticeEntry): void {
    if (entry.type === 'TYPE_FUNCTION') entry.data.call(entry.thisObj, entry.cookie)
    else this.facade().sendNotification(entry.data.name, { cookie: entry.cookie, dataObj: entry.data.body }, entry.data.type)
  }
}
