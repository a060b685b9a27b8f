/*
 * Hands the bag of the viewed entity's owner to the key and item slots. The role is looked up
 * afresh in each update, so a change of view needs no call here, and the slots decide for
 * themselves what to redraw.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { BattleAudienceBaseItem } from '#battle/hud/watch/BattleAudienceBaseItem'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'

/** The keys and items of the followed player. Its host updates it once a tick. */
export class BattleAudienceBagUI extends FuiComponent {
  private ctrlType!: FuiController
  private m_pKeyItemList: BattleAudienceBaseItem[] = []
  private m_pItemList: BattleAudienceBaseItem[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.ctrlType = this.getController('ctrlType')
    // The position in each list is also the index in that part of the bag, so 'key1' shows the key
    // at index 1.
    this.m_pKeyItemList = [0, 1].map((i) => this.getChild(`key${i}`))
    this.m_pItemList = [0, 1, 2, 3].map((i) => this.getChild(`item${i}`))
  }

  OnEcsUpdate(): void {
    const role = CombatApi.battleProxy.getRoleInfo(CombatApi.viewEntity?.ownerBattleUserId)
    // A client that isn't an audience gets just a human's bag; otherwise the slots are left
    // untouched.
    if (!role || !(GlobalValue.isAudience || role.roleType === RoleType.HUMAN)) return
    this.ctrlType.selectedIndex = role.roleType
    for (let i = 0; i < this.m_pKeyItemList.length; i++) this.m_pKeyItemList[i].updateInfo(role.getItemByIndex(CombatDefine.BAG_TYPE_KEY, i))
    for (let i = 0; i < this.m_pItemList.length; i++) this.m_pItemList[i].updateInfo(role.getItemByIndex(CombatDefine.BAG_TYPE_ITEM, i))
  }
}

bindToBattleChild(BattleAudienceBagUI, 'audienceUI', 'bag')
