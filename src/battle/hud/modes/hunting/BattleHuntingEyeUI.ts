import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { passedTime } from '#common/BattleTime'
import { BattlePlugPkgName } from '#common/define/Enums'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { selectPage } from '#widgets/selectPage'

/** An eye that is open while the hunters see everybody, with a ring that empties until the next time. */
export class BattleHuntingEyeUI extends BaseBattleUI {
  override OnEcsUpdate(): void {
    const { huntingRoundNum, huntingFullViewStartTime: start, huntingFullViewFinishTime: finish, huntingFullViewNextTime: next } = CombatApi.battleProxy
    const now = passedTime()
    const isHunting = huntingRoundNum > 0
    selectPage(this, 'c1', isHunting && start < now && now < finish)
    this.value = isHunting && next > start ? Math.max(0, (next - now) / (next - start)) : 0
  }

  /** How full the ring is, from 0 to 1. */
  set value(value: number) {
    const ring = this.getChild<FuiLoader>('circleComp').component as FuiProgressBar | null
    if (ring) ring.value = value
  }
}

bindToBattleUi(BattleHuntingEyeUI, BattlePlugPkgName.HuntingUI, 'BattleHuntingEyeUI')
