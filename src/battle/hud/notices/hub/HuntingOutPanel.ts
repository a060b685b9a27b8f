import type { Hosted, HostedPanels } from '#battle/hud/notices/hub/HostedPanels'
import { childAt, fitScreen } from '#battle/hud/notices/pieces/views'
import { BattlePlugPkgName } from '#common/define/Enums'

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
    if (isNew) childAt(panel, 'skin/btn').onClick(this.huntingClose, this)
    panel.getTransition('t1').stop()
    panel.getTransition('t0').play()
    childAt(panel, 'skin').getTransition('t0').play()
  }

  huntingClose(): void {
    const panel = this.hosted.current
    if (!panel?.parent) return
    panel.getTransition('t0').stop()
    childAt(panel, 'skin').getTransition('t0').stop()
    panel.getTransition('t1').play(() => panel.removeFromParent())
  }
}
