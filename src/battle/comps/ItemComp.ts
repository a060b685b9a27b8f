import type { Id } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

/** An item or a key on the ground. */
export class ItemComp extends BaseComponent {
  static override readonly field = 'itemComp'

  typeData!: ItemTypeData
  /** The element of a key. */
  color = 0
  num = 1
  dropedBy: Id | undefined = ''
  /** Empty or holding "-1": everybody. */
  showUserIDs: readonly Id[] = []
  /** Whether the item is meant for a new player, and whether the server knows that he has seen it. */
  tyroItem = false
  tyroItemSeeFlag = false
}
