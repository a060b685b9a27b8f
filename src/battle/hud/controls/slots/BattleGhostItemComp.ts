/*
 * Ties the slot's visibility to its content: a new item shows it and clearing hides it. Both go
 * through one override of setVisible, where the battle's instance type can veto showing.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleBaseBagItemComp } from '#battle/hud/controls/slots/BattleBaseBagItemComp'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The ghost's one item, which it cannot drop. Without an item the slot is hidden. */
export class BattleGhostItemComp extends BattleBaseBagItemComp {
  protected override canDrag = false

  override setVisible(visible: boolean): void {
    // The veto also holds when setInfo asks to show a new item. Without instance data nothing is
    // vetoed.
    super.setVisible(visible && !CombatApi.battleProxy.instanceTypeData?.hideGhostItemSlot)
  }

  override setInfo(info: BagItemInfo | null | undefined): boolean {
    const isNew = super.setInfo(info)
    if (isNew) this.setVisible(true)
    return isNew
  }

  override clearInfo(): void {
    super.clearInfo()
    this.setVisible(false)
  }

  protected createBubble(): FuiComponent {
    return this.createPromptUI(28, 7)
  }
}

bindToBattleChild(BattleGhostItemComp, 'GhostControlUI', 'item')
