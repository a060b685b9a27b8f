import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import type { GroundItemEntry } from '#battle/define/snapshot'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { reconcile } from '#battle/main/rebuild/reconcile'
import { viewerHasItem } from '#battle/world/create/things'

export function doItemData(items: Entries<GroundItemEntry>): void {
  reconcile(
    items?.filter((entry) => entry && viewerHasItem(entry)),
    {
      types: [EntityType.Item],
      keyOf: (entry) => entry.uid,
      create: (entry) => CombatApi.creator.createItem(entry),
      update({ itemComp: item }, entry) {
        if (!item) return
        item.dropedBy = String(entry.dropedBy ?? '')
        item.color = entry.color ?? 0
        item.tyroItem = Boolean(entry.tyroItem)
      },
    },
  )
}
