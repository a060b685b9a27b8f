/*
 * Supplies the map-unlock page with what differs here: the badge's place and scale, the reward's
 * scale, and the step written as a plain number.
 */
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MapUnlockPage } from '#widgets/features/activity/families/MapUnlockPage'

/** The reward for the factory. */
export class Activity11Window extends MapUnlockPage {
  protected readonly badgeSpot = { x: -38, y: -37, scale: 0.7 }
  protected override readonly rewardScale = 0.8

  protected showGrade(grade: FuiComponent, step: number): void {
    grade.getChild('numTxt').text = step
  }
}
