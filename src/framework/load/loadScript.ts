import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { createAlert } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** For the whole script, because a browser doesn't tell how much of it has arrived. */
const SCRIPT_TIMEOUT_MS = 30_000

let hasFailed = false
let restartAlert: MyAlertWindow | null = null

/** Whether some code is missing until the game is restarted. */
export function isScriptMissing(): boolean {
  return hasFailed
}

/** Loads code on demand. After a failure the player is asked to restart, because a page never fetches a failed script again. */
export async function loadScript<T>(load: () => Promise<T>): Promise<T> {
  let timeoutId = 0
  const timeout = new Promise<never>((_, reject) => {
    timeoutId = timers.once(() => reject(new Error('a script was not loaded in time')), SCRIPT_TIMEOUT_MS)
  })
  try {
    return await Promise.race([load(), timeout])
  } catch (error) {
    hasFailed = true
    offerRestart()
    throw error
  } finally {
    timers.clear(timeoutId)
  }
}

/** For whoever asks the player about what is missing: one question is enough. */
export function withdrawRestartOffer(): void {
  if (restartAlert?.isShowing) restartAlert.hideNow()
}

/** Above all windows: below one that has opened since, nobody would see why his taps do nothing. */
function offerRestart(): void {
  if (restartAlert?.isShowing || !FuiPackage.has(UIDefine.commui)) return
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => button === AlertBtnType.SURE && app.restart())
  const buttons = AlertBtnType.SURE | AlertBtnType.CANCEL
  restartAlert = createAlert('部分内容加载失败，重新载入游戏后才能打开。\n现在重新载入吗？', buttons, onAnswer, { asWindow: false })
}
