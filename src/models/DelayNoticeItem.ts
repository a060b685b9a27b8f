import { Log } from '#common/Log'
import { reportError } from '#platform/engine/current'
import type { Facade } from '#platform/notify/Facade'
import type { Notification } from '#platform/notify/Notification'

/** Gets the cookie of its entry, which ends when somebody deletes the cookie. */
export type DelayHandler = (cookie: number) => unknown

export type DelayNoticeEntry =
  | { cookie: number; type: 'TYPE_FUNCTION'; data: DelayHandler; thisObj: object | null | undefined }
  | { cookie: number; type: 'TYPE_NOTICE'; data: Notification }

const NONE = -1

/**
 * Popups that wait for each other. Only the first entry runs, and it stays the first until its cookie is deleted.
 * Whoever runs may delete and add entries meanwhile: every change here is finished before the next entry starts.
 */
export class DelayNoticeItem {
  private readonly m_pNoticeArr: DelayNoticeEntry[] = []
  private m_pCurCookie = NONE

  constructor(
    private readonly newCookie: () => number,
    private readonly facade: () => Facade,
  ) {}

  addDelayHandler(data: DelayHandler, thisObj?: object | null): number {
    return this.add({ cookie: this.newCookie(), type: 'TYPE_FUNCTION', data, thisObj })
  }

  /** When the entry has its turn, the notification is sent with the body { cookie, dataObj }. */
  addDelayNotice(data: Notification): number {
    return this.add({ cookie: this.newCookie(), type: 'TYPE_NOTICE', data })
  }

  /** true when the cookie was in this queue. */
  delDelayNotice(cookie: number): boolean {
    const index = this.m_pNoticeArr.findIndex((entry) => entry.cookie === cookie)
    if (index < 0) return false
    Log.d('DelayNotice', 'del', cookie)
    this.m_pNoticeArr.splice(index, 1)
    if (this.m_pCurCookie === cookie) this.m_pCurCookie = NONE
    this.nextDelayNotice()
    return true
  }

  /** What is on the screen stays there. */
  delAllDelayNotice(): void {
    this.m_pNoticeArr.length = 0
    this.m_pCurCookie = NONE
  }

  /** Whether the entry still waits or runs. */
  hasCookie(cookie: number): boolean {
    return this.m_pNoticeArr.some((entry) => entry.cookie === cookie)
  }

  get isIdle(): boolean {
    return this.m_pNoticeArr.length === 0
  }

  /** A notification of the same name is in the queue. */
  getIsAlreadyFlg(notice: Notification): boolean {
    return this.noticesLike(notice).length > 0
  }

  /** Waiting notifications of the same name become this one; true when there were any. */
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
      // A handler that has thrown can't end its own entry, and the others would wait for ever.
      this.delDelayNotice(entry.cookie)
    }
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
