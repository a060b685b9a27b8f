import { MainNotes } from '#common/define/MainNotes'
import { MapUnlockPopup } from '#widgets/features/activity/families/MapUnlockPopup'
import { PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

export interface MapUnlockParams extends PageParams {
  /** 1: outside a center the reminder opens, not the page. */
  type?: number
}

/** The page of a map's opening, or its reminder. */
export abstract class MapUnlockMediator extends PageMediator<MapUnlockParams> {
  /** Hides the red dot until the next start of the game. */
  protected abstract hideRedDot(): void

  protected override open(params: MapUnlockParams): void {
    if (!params.container && params.type === 1) this.openAlone(MapUnlockPopup, 'PopupUI')
    else super.open(params)
  }

  protected override readActivityUI(): void {
    this.hideRedDot()
    this.sendNotification(MainNotes.ACTIVITY_TAB_CLICK, { activityId: this.activityId })
  }
}
