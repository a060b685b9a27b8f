import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FingerTip } from '#widgets/marks/FingerTip'

/** From the button's top left corner, unless the button has a "fingerBox", which keeps the finger off the title. */
const TIP = { x: 180, y: 55 }
/** Free games up to which a player is shown where to start. */
const EARLY_GAMES = 5

/** The fingers that point at the start button. They stand in it, so that they go wherever the screen's size takes it. */
export class StartFingers {
  private fiveElementFingerTip: FingerTip | null = null
  /** For a player who has turned a tutorial's battle down. */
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
    const { x, y } = this.btnStartGame.findChild('fingerBox') ?? TIP
    this.fiveElementFingerTip.setPosition(x, y)
    this.fiveElementFingerTip.data = this.btnStartGame.name
  }

  showGuideTip(): void {
    const button = this.btnStartGame
    const { x, y } = button.findChild('fingerBox') ?? { x: button.width / 2, y: button.height / 2 }
    this.fingerTipFiveElememt ??= FingerTip.create(button, x, y)
  }

  removeGuideTip(): void {
    this.fingerTipFiveElememt?.dispose()
    this.fingerTipFiveElememt = null
  }
}
