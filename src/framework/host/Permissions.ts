import { Config } from '#common/Config'
import { android } from '#framework/host/calls'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

export const MICROPHONE = 'android.permission.RECORD_AUDIO'

const REQUEST_CODE = 1000
/** The app comes back to the foreground a moment after the answer. */
const RETURN_DELAY_MS = 1000

/** Android asks the player for each permission; everywhere else they count as granted. */
export class Permissions {
  /** The system's dialog is open, or was closed a moment ago. */
  asking = false
  private readonly waiting: { permission: string; callback: (granted: boolean) => void }[] = []
  private returnTimer: TimerId = 0

  check(permission: string): boolean {
    return !Config.isAndroid || Boolean(android('AppActivity', 'checkPermission', 'bool', permission))
  }

  request(permission: string, callback: (granted: boolean) => void): void {
    if (!Config.isAndroid) {
      callback(true)
      return
    }
    this.waiting.push({ permission, callback })
    this.asking = true
    timers.clear(this.returnTimer)
    android('AppActivity', 'requestPermission', 'void', permission, REQUEST_CODE)
  }

  /** The answer is that of the latest request. For other permissions the present state is looked up. */
  answer(requestCode: number, granted: boolean): void {
    const latest = this.waiting.at(-1)
    if (requestCode !== REQUEST_CODE || !latest) return
    this.returnTimer = timers.once(() => {
      this.asking = false
    }, RETURN_DELAY_MS)
    for (const { permission, callback } of this.waiting.splice(0)) {
      guard(callback, null, permission === latest.permission ? granted : this.check(permission))
    }
  }
}
