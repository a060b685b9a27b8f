import { createBattleUi } from '#battle/context/battleUi'
import { isPassUiCameraOn } from '#battle/main/passCameras'
import { CameraGroup } from '#common/define/CameraGroup'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'

type Item = 'CurtainAnim' | 'StartMc' | 'HumanGoalAnim' | 'GhostGoalAnim'

// Transitions of the curtain.
const CLOSE = 0
const OPEN = 1

/** The panels that the opening pass shows over the scene. */
export class PassPanels {
  private readonly shown = new Map<Item, FuiComponent>()

  /** Shows a panel in the middle of the screen. Its animation starts by itself. */
  show(item: Item): FuiComponent | null {
    const panel = this.add(item)
    const { width, height } = GlobalValue.getScreenSize()
    if (!panel) return null
    centred(panel).setPosition(width / 2, height / 2)
    panel.addRelation(FuiRoot.inst, 'center-center')
    panel.addRelation(FuiRoot.inst, 'middle-middle')
    return panel
  }

  createStartMc(type: number): void {
    const sign = this.show('StartMc')
    if (sign && type > 0) sign.getChild<FuiComponent>('startMc').getController('type').selectedIndex = type
  }

  closeCurtain(): void {
    const curtain = this.add('CurtainAnim')
    curtain?.coverScreen()
    curtain?.getTransitionAt(CLOSE)?.play()
  }

  openCurtain(): void {
    this.shown
      .get('CurtainAnim')
      ?.getTransitionAt(OPEN)
      ?.play(() => this.remove('CurtainAnim'))
  }

  remove(item: Item): void {
    this.shown.get(item)?.dispose()
    this.shown.delete(item)
  }

  removeAll(): void {
    for (const item of this.shown.keys()) this.remove(item)
  }

  /** The panels are drawn by a camera of their own, so that they don't move with the camera of the pass. */
  private add(item: Item): FuiComponent | null {
    this.remove(item)
    const panel = createBattleUi<FuiComponent>(item)
    if (!panel) return null
    FuiRoot.inst.addChild(panel)
    if (isPassUiCameraOn()) panel.node.group = CameraGroup.CUT_THROUGH_UI
    this.shown.set(item, panel)
    return panel
  }
}
