import { GameModeID, RoleType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { FuiButton } from '#platform/ui/FuiButton'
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

  /** Every other button closes the popup. */
  protected override initEvent(): void {
    super.initEvent()
    for (const child of this.win.children) {
      if (child instanceof FuiButton && child.name !== 'enterBtn') child.onClick(() => this.disposeModule())
    }
  }

  override onStartUp(): void {
    GhostGuideItemComp.showRewards(this.win, REWARD_STEP)
  }

  @Click('enterBtn')
  onEnter(): void {
    this.startRoom(RoleType.GHOST, GameModeID.match5v1)
  }
}
