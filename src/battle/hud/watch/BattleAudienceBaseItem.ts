import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A slot of the followed player's bag. */
export abstract class BattleAudienceBaseItem extends FuiComponent {
  /** Called in every tick; undefined for an empty slot. */
  abstract updateInfo(item: BagItemInfo | undefined): void
}
