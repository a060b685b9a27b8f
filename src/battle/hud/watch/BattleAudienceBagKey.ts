/*
 * Shows a key slot by turning the controller inside its 'key' child to the page with the number of
 * the key's color.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { BattleAudienceBaseItem } from '#battle/hud/watch/BattleAudienceBaseItem'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'

export class BattleAudienceBagKey extends BattleAudienceBaseItem {
  private element!: FuiController

  override onConstruct(): void {
    super.onConstruct()
    this.element = this.getChild<FuiComponent>('key').getController('c1')
  }

  updateInfo(key: BagItemInfo | undefined): void {
    // An empty slot selects page 0; a key of color 3 selects page 3.
    this.element.selectedIndex = key?.color ?? 0
  }
}

bindToBattleChild(BattleAudienceBagKey, 'audienceUI', 'key0', 'key1')
