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
  private _fiveElementFingerTip: FingerTip | null = null
  /** For a player who has turned a tutorial's battle down. */
  private _fingerTipFiveElememt: FingerTip | null = null

  constructor(private readonly _btnStartGame: FuiComponent) {}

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
    if (this._fiveElementFingerTip) this._fiveElementFingerTip.visible = visible
  }

  private placeTip(): void {
    this._fiveElementFingerTip ??= FingerTip.create(this._btnStartGame)
    const { x, y } = this._btnStartGame.findChild('fingerBox') ?? TIP
    this._fiveElementFingerTip.setPosition(x, y)
    this._fiveElementFingerTip.data = this._btnStartGame.name
  }

  showGuideTip(): void {
    const button = this._btnStartGame
    const { x, y } = button.findChild('fingerBox') ?? { x: button.width / 2, y: button.height / 2 }
    this._fingerTipFiveElememt ??= FingerTip.create(button, x, y)
  }

  removeGuideTip(): void {
    this._fingerTipFiveElememt?.dispose()
    this._fingerTipFiveElememt = null
  }
}
