/*
 * Adds a touch listener on the whole node to a timed panel with a lifetime of 5000, so a touch
 * calls the inherited close early.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { TimedPanel } from '#battle/hud/pieces/TimedPanel'
import { BattlePlugPkgName } from '#common/define/Enums'

/** Explains the heartbeat. A touch closes the panel. */
export class BattleFreeCntTipUI extends TimedPanel {
  protected readonly lifetime = 5000

  override onConstruct(): void {
    super.onConstruct()
    this.node.on('touch-start', this.close, this)
  }
}

bindToBattleUi(BattleFreeCntTipUI, BattlePlugPkgName.BronzeTip, 'HumanXinTiao')
