import { MainNotes } from '#common/define/MainNotes'
import { needsRestart, withdrawRestartOffer } from '#framework/load/loadScript'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { topAlert } from '#session/alerts'

const FAILED_TEXT = '加载失败，请检查网络后重试'
const { CLIENT_POMELO_RECONET_SUCCESS } = MainNotes

const questions = new Set<MyAlertWindow>()

/**
 * Asks the player to try again. If the line comes back before his answer, it is tried without it. When something is missing for good, only a restart helps. With
 * `leave` he may also do without.
 */
export function askToRetry(retry: () => void, text = FAILED_TEXT, leave?: () => void): MyAlertWindow {
  withdrawRestartOffer()
  const question = topAlert(text, () => (needsRestart() ? app.restart() : retry()), leave)
  const notify = () => {
    // He may have answered just now.
    if (needsRestart() || question.isClosing) return
    question.hideNow()
    retry()
  }
  questions.add(question)
  MVCMgr.facade.subscribe(CLIENT_POMELO_RECONET_SUCCESS, { context: question, notify })
  question.on(BaseWindow.HIDDEN, () => {
    questions.delete(question)
    MVCMgr.facade.unsubscribe(CLIENT_POMELO_RECONET_SUCCESS, question)
  })
  return question
}

/** For whoever tells the player that the session has ended: nothing else matters then. */
export function withdrawQuestions(): void {
  withdrawRestartOffer()
  for (const question of questions) question.hideNow()
}

/** Calls `attempt`, and again after each failure, when the player agrees to try again. Tutorials need everything that they load. */
export function retryUntilLoaded(attempt: (failed: () => void) => void): void {
  attempt(() => askToRetry(() => retryUntilLoaded(attempt)))
}

export function retryUntilBundleLoaded(name: string, use: (bundle: Bundle, failed: () => void) => void): void {
  retryUntilLoaded((failed) => assets.loadBundle(name, null, (_error, bundle) => (bundle ? use(bundle, failed) : failed())))
}

moduleHooks.askToRetry = (retry) => askToRetry(retry)
