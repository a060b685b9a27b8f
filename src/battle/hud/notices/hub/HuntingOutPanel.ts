import type { Hosted, HostedPanels } from '#battle/hud/notices/hub/HostedPanels'
import { fitScreen } from '#battle/hud/notices/pieces/views'
import { BattlePlugPkgName } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Tells a hider that he is out for this round. */
export class HuntingOutPanel {
  private readonly hosted: Hosted

  constructor(panels: HostedPanels) {
    this.hosted = panels.add('HuntingThreeKill', fitScreen, BattlePlugPkgName.HuntingUI)
  }

  huntingThreekill(): void {
    const isNew = !this.hosted.current
    const panel = this.hosted.show()
    if (!panel) return
    if (isNew) panel.getChildByPath('skin/btn').onClick(this.huntingClose, this)
    panel.getTransition('t1').stop()
    panel.getTransition('t0').play()
    panel.getChild<FuiComponent>('skin').getTransition('t0').play()
  }

  huntingClose(): void {
    const panel = this.hosted.current
    if (!panel?.parent) return
    panel.getTransition('t0').stop()
    panel.getChild<FuiComponent>('skin').getTransition('t0').stop()
    panel.getTransition('t1').play(() => panel.removeFromParent())
  }
}
