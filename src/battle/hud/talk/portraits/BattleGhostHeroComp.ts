/*
 * Fills the portrait of a ghost: the base class takes the role first, then the viewer's own
 * portrait gets its page and the paint is set to '_3'.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { BattleBaseHeroIComp } from '#battle/hud/talk/portraits/BattleBaseHeroIComp'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { isMe } from '#common/users'
import { selectPageIfThere } from '#widgets/selectPage'

export class BattleGhostHeroComp extends BattleBaseHeroIComp {
  override setData(role: BattleRoleInfo): void {
    super.setData(role)
    selectPageIfThere(this, 'isMe', isMe(role.userID))
    this.setPaintCom('_3')
  }
}

bindToBattleUi(BattleGhostHeroComp, BATTLE_UI, 'GhostHeroComp')
