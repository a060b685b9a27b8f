import { RoleType } from '#common/define/enums/roles'
import { GameModeID } from '#common/define/enums/rooms'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { GhostGuideItemComp } from '#widgets/features/guide/GhostGuideItemComp'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

const REWARD_STEP = 551

/** Invites to the first real game as the ghost. */
export class GhostGuideWindow extends GuidePopupWindow {
  private win!: FuiComponent

  protected override initComponents(): void {
    this.registerComponent('itemComp', GhostGuideItemComp)
  }

  override onStartUp(): void {
    this.registerButtons(this.win)
    GhostGuideItemComp.showRewards(this.win, REWARD_STEP)
  }

  override buttonTrigger(name: string): void {
    if (name === 'enterBtn') this.startRoom(RoleType.GHOST, GameModeID.match5v1)
    else this.disposeModule()
  }
}
