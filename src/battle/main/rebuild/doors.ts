import { CombatApi } from '#battle/context/CombatApi'
import type { DoorEntry } from '#battle/define/snapshot'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { forEachEntry } from '#battle/main/rebuild/reconcile'

/** Doors are the map's: a snapshot only tells their state, and removes none. */
export function doDoorData(doors: Entries<DoorEntry>): void {
  const { creator, sceneProxy, link } = CombatApi
  forEachEntry(doors, (entry) => {
    const onMap = creator.getEntity(entry.id) ? undefined : sceneProxy.doorList.find(({ id }) => id === entry.id)
    if (onMap) creator.createDoorItem(onMap)
    link.doors.restore(entry)
  })
}
