import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'

const { CLIENT_POMELO_RECONET_SUCCESS } = MainNotes

/** Lets `ask` ask the player whether to try again. If the line comes back before his answer, it is tried without it, because his match goes on meanwhile. */
export function retryWhenOnline(retry: () => void, ask: (retry: () => void) => MyAlertWindow): MyAlertWindow {
  const question = ask(retry)
  const notify = () => {
    question.hideNow()
    retry()
  }
  MVCMgr.facade.subscribe(CLIENT_POMELO_RECONET_SUCCESS, { context: question, notify })
  question.on(BaseWindow.HIDDEN, () => MVCMgr.facade.unsubscribe(CLIENT_POMELO_RECONET_SUCCESS, question))
  return question
}
