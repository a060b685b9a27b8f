import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { RoleType } from '#common/define/Enums'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Rect } from '#platform/util/geometry'
import { selectPage } from '#widgets/selectPage'

/** The warnings on one view: those of the manager, and for a ghost the area around a human who opens a coffer from afar. */
export class MapWarnings {
  /** By the key of the warning. */
  private readonly marks = new Map<string, FuiComponent>()
  private shownRevision = 0
  private remoteArea: FuiComponent | null = null

  constructor(private readonly view: BattleSmallMapComp) {}

  update(): void {
    if (this.shownRevision !== BattleMapMgr.instance.warningRevision) this.updateMarks(BattleMapMgr.instance)
    const area = CombatApi.viewEntity?.roleType === RoleType.GHOST ? areaAroundRemoteOpener() : undefined
    if (area) this.showRemoteArea(area)
    else this.hideRemoteArea()
  }

  dispose(): void {
    this.remoteArea?.dispose()
  }

  private updateMarks({ warningTipDic, warningRevision }: BattleMapMgr): void {
    const { view, marks } = this
    this.shownRevision = warningRevision
    for (const [key, mark] of marks) {
      if (warningTipDic.has(key)) continue
      marks.delete(key)
      mark.dispose()
    }
    for (const [key, { pos }] of warningTipDic) {
      const mark = marks.has(key) ? null : createBattleUi<FuiComponent>('MapWarningTip')
      if (!mark) continue
      marks.set(key, view.otherBox.addChild(centred(mark)))
      mark.setPosition(pos.x * view.curScaleX, pos.y * view.curScaleY)
      mark.getTransition('t0').play(null, -1)
    }
  }

  private showRemoteArea({ x, y, width, height }: Rect): void {
    this.remoteArea ??= createBattleUi<FuiComponent>('OpenRemoteBoxTip')
    const { remoteArea, view } = this
    if (!remoteArea) return
    if (!remoteArea.parent) view.otherBox.addChild(remoteArea)
    remoteArea.setPosition(x * view.curScaleX, y * view.curScaleY)
    remoteArea.setSize(width * view.curScaleX, height * view.curScaleY)
    selectPage(remoteArea, 'show', 1)
  }

  /** The area is removed when it has faded out. */
  private hideRemoteArea(): void {
    const { remoteArea } = this
    if (!remoteArea?.parent) return
    selectPage(remoteArea, 'show', 0)
    if (remoteArea.getChild('animCom').alpha === 0) remoteArea.removeFromParent()
  }
}

/** undefined if nobody opens a coffer from afar. When the opener has left the area, a new one is created around him. */
function areaAroundRemoteOpener(): Rect | undefined {
  const { sceneProxy, creator } = CombatApi
  const hint = sceneProxy.openRemoteBoxTipAreaData
  if (!hint) return undefined
  const opener = creator.getEntity(hint.ownerKey)
  if (!opener?.positionComp) return hint.rect
  const x = opener.positionComp.sceneX - hint.rect.x
  const y = opener.positionComp.sceneY - hint.rect.y
  return x < 0 || y < 0 || x > hint.rect.width || y > hint.rect.height ? sceneProxy.createOpenRemoteBoxTipArea(opener) : hint.rect
}
