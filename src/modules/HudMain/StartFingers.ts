import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { fingerSpot } from '#framework/module/fingerSpot'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FingerTip } from '#widgets/marks/FingerTip'

/** The finger is shown up to this number of free games. */
const EARLY_GAMES = 5

/** The fingers that point at the start button. They are its children, so that they move with it when the screen's size changes. */
export class StartFingers {
  /** Shown to beginners, until the tutorial hides it. */
  private fiveElementFingerTip: FingerTip | null = null
  /** Shown after the player has declined a battle of the tutorial. */
  private fingerTipFiveElememt: FingerTip | null = null

  constructor(private readonly btnStartGame: FuiComponent) {}

  checkFingerTip(): void {
    const { userInfo } = GlobalValue
    const isEarly = !userInfo.isGhostGuide() && !userInfo.isNewPlayer() && userInfo.getModeData(GameModeID.free).totalGameCnt <= EARLY_GAMES
    if (isEarly && MVCMgr.roleProxy.getGhostRoleList().length > 0) this.placeTip()
  }

  showTip(): void {
    this.placeTip()
    this.setTipVisible(true)
  }

  setTipVisible(visible: boolean): void {
    if (this.fiveElementFingerTip) this.fiveElementFingerTip.visible = visible
  }

  private placeTip(): void {
    this.fiveElementFingerTip ??= FingerTip.create(this.btnStartGame)
    const { x, y } = fingerSpot(this.btnStartGame)
    this.fiveElementFingerTip.setPosition(x, y)
    this.fiveElementFingerTip.data = this.btnStartGame.name
  }

  showGuideTip(): void {
    this.fingerTipFiveElememt ??= FingerTip.on(this.btnStartGame)
  }

  removeGuideTip(): void {
    this.fingerTipFiveElememt?.dispose()
    this.fingerTipFiveElememt = null
  }
}
