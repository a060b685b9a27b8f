import { Config } from '#common/Config'
import { android } from '#framework/host/calls'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

export const MICROPHONE = 'android.permission.RECORD_AUDIO'

const REQUEST_CODE = 1000
/** ms. The app returns from behind the system's dialog only after the answer. */
const DIALOG_AFTERMATH = 1000

/** Android asks the player for each permission; everywhere else they count as granted. */
export class Permissions {
  /** The system's dialog is on the screen, or has just gone. */
  asking = false
  private readonly waiting: { permission: string; callback: (granted: boolean) => void }[] = []
  private aftermath: TimerId = 0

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
    timers.clear(this.aftermath)
    android('AppActivity', 'requestPermission', 'void', permission, REQUEST_CODE)
  }

  /** The answer belongs to the latest request; callers of earlier ones get the present state. */
  answer(requestCode: number, granted: boolean): void {
    const latest = this.waiting.at(-1)
    if (requestCode !== REQUEST_CODE || !latest) return
    this.aftermath = timers.once(() => {
      this.asking = false
    }, DIALOG_AFTERMATH)
    for (const { permission, callback } of this.waiting.splice(0)) {
      guard(callback, null, permission === latest.permission ? granted : this.check(permission))
    }
  }
}
