/*
 * Draws the grades of the map unlock page, which otherwise runs as MapUnlockPage lays down, and
 * sets the spot of the badge.
 */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { MapUnlockPage } from '#widgets/features/activity/families/MapUnlockPage'
import { selectPage } from '#widgets/selectPage'

/** The reward for the underground palace. */
export class Activity35Window extends MapUnlockPage {
  protected readonly badgeSpot = { x: -3, y: 0, scale: 0.45 }

  protected showGrade(grade: FuiComponent, step: number, isReached: boolean): void {
    selectPage(grade, 'finish', isReached)
    // A grade component without this text is skipped.
    grade.findChild<FuiTextField>('levelTxt')?.setVar('level', step).flushVars()
  }
}
