import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MapUnlockPage } from '#widgets/features/activity/families/MapUnlockPage'
import { selectPage } from '#widgets/selectPage'

/** The reward for the underground palace. */
export class Activity35Window extends MapUnlockPage {
  protected readonly badgeSpot = { x: -3, y: 0, scale: 0.45 }

  protected showGrade(grade: FuiComponent, _step: number, isReached: boolean): void {
    selectPage(grade, 'finish', isReached)
  }
}
