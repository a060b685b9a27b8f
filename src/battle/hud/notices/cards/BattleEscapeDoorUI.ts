import { bindToBattleUi } from '#battle/context/battleUi'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { TimedPanel } from '#battle/hud/pieces/TimedPanel'
import { BattlePlugPkgName } from '#common/define/Enums'

/** Counts down to the opening of the escape door. A touch on the clock closes the panel, whose box is larger and lies over other controls. */
export class BattleEscapeDoorUI extends TimedPanel {
  protected readonly lifetime = 20_000

  override onConstruct(): void {
    super.onConstruct()
    this.seconds = new NumberText(this.getChildByPath('timeCom/timeLab'))
    this.getChild('timeCom').node.on('touch-start', this.close, this)
  }
}

bindToBattleUi(BattleEscapeDoorUI, BattlePlugPkgName.CofeBoxOpen, 'EscapeDoorUI')
