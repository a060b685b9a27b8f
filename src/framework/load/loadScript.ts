import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { moduleHooks } from '#framework/module/moduleHooks'
import { createAlert } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import { Gone } from '#platform/engine/assets/Gone'
import { timers } from '#platform/engine/time'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** For the whole script, because a browser doesn't tell how much of it has arrived. */
const SCRIPT_TIMEOUT_MS = 30_000

let isMissing = false
let restartAlert: MyAlertWindow | null = null

/** Whether something is missing until the game is restarted. */
export function needsRestart(): boolean {
  return isMissing
}

/** Loads code on demand. What fails while the line is gone can be asked for again. What the host doesn't have any more comes only with a restart. */
export async function loadScript<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await inTime(load())
  } catch (error) {
    if (!(await app.ports.isHostThere())) throw error
  }
  // The line may have come back just now.
  try {
    return await inTime(load())
  } catch (error) {
    offerRestart()
    throw new Gone('a script is missing', { cause: error })
  }
}

async function inTime<T>(script: Promise<T>): Promise<T> {
  let timeoutId = 0
  const timeout = new Promise<never>((_, reject) => {
    timeoutId = timers.once(() => reject(new Error('a script was not loaded in time')), SCRIPT_TIMEOUT_MS)
  })
  try {
    return await Promise.race([script, timeout])
  } finally {
    timers.clear(timeoutId)
  }
}

/** For whoever asks the player about what is missing: one question is enough. */
export function withdrawRestartOffer(): void {
  if (restartAlert?.isShowing) restartAlert.hideNow()
}

/** Something is missing for good. The question lies above all windows: below one that has opened since, nobody would see why his taps do nothing. */
function offerRestart(): void {
  isMissing = true
  if (restartAlert?.isShowing || !FuiPackage.has(UIDefine.commui)) return
  const onAnswer = new CallBackVo((_bound: unknown, button: AlertBtnType) => button === AlertBtnType.SURE && app.restart())
  const buttons = AlertBtnType.SURE | AlertBtnType.CANCEL
  restartAlert = createAlert('部分内容加载失败，重新载入游戏后才能打开。\n现在重新载入吗？', buttons, onAnswer, { asWindow: false })
}

moduleHooks.offerRestart = offerRestart
