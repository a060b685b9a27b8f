import { bindToBattleUi } from '#battle/context/battleUi'
import { TimedPanel } from '#battle/hud/pieces/TimedPanel'
import { BattlePlugPkgName } from '#common/define/Enums'

/** Announces that a monster has come out of a coffin. */
export class BattleGuanCaiGetUI extends TimedPanel {
  protected readonly lifetime = 3000
}

bindToBattleUi(BattleGuanCaiGetUI, BattlePlugPkgName.guanCaiUI, 'DaZhongZi')
