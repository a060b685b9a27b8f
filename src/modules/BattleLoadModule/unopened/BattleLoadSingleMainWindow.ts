import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { BallteLoadBaseMainWindow } from '#services/battleLoad/BallteLoadBaseMainWindow'

/** Nothing but a bar and its percentage, on the item "SingleLoadUI". Its progress isn't sent to the other players. */
export class BattleLoadSingleMainWindow extends BallteLoadBaseMainWindow {
  protected override updateProgress(total: number): void {
    this.getComponent<FuiProgressBar>('bar').value = total
    this.getComponent('title').text = `加载中${Math.floor(total)}%`
  }
}
