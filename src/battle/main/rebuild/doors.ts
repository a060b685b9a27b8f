import { CombatApi } from '#battle/context/CombatApi'
import type { DoorEntry } from '#battle/define/snapshot'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { forEachEntry } from '#battle/main/rebuild/reconcile'

/** Updates the state of the doors. They belong to the map, so none is removed. */
export function doDoorData(doors: Entries<DoorEntry>): void {
  const { creator, sceneProxy, link } = CombatApi
  forEachEntry(doors, (entry) => {
    const onMap = creator.getEntity(entry.id) ? undefined : sceneProxy.doorList.find(({ id }) => id === entry.id)
    if (onMap) creator.createDoorItem(onMap)
    link.doors.restore(entry)
  })
}
