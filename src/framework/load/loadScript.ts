import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** ms for the whole script, because a browser doesn't tell how much of it has arrived. */
const PATIENCE = 30_000

let question: MyAlertWindow | null = null

/** Code that is loaded on demand. A page never fetches a script again that has failed, even when the host works again: only a new run helps. */
export async function loadScript<T>(load: () => Promise<T>): Promise<T> {
  let limit = 0
  const silence = new Promise<never>((_, failed) => {
    limit = timers.once(() => failed(new Error('a script does not come')), PATIENCE)
  })
  try {
    return await Promise.race([load(), silence])
  } catch (error) {
    offerRestart()
    throw error
  } finally {
    timers.clear(limit)
  }
}

function offerRestart(): void {
  if (question?.isShowing || !FuiPackage.has(UIDefine.commui)) return
  const answered = new CallBackVo((_bound: unknown, button: AlertBtnType) => {
    if (button === AlertBtnType.SURE) app.restart()
  })
  question = GameTextTipsMgr.getInstance().createAlert(
    '部分内容加载失败，重新载入游戏后才能打开。\n现在重新载入吗？',
    AlertBtnType.SURE | AlertBtnType.CANCEL,
    answered,
  )
}
