import type { BoxComp } from '#battle/comps/BoxComp'
import { COFFER_STAGES } from '#battle/comps/BoxComp'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import type { BoxEntry, Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { MapScale } from '#battle/hud/minimap/BattleSmallMapComp'
import { bringToFront, sendToBack } from '#battle/hud/minimap/marks/stacking'
import { ELEMENTS, RoleType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { entriesOf } from '#services/preload/run/snapshot'
import { BattleBoxConfig } from '#tables/readers/BattleBoxConfig'
import { selectPage } from '#widgets/selectPage'

/** The coffer of one element: as a marker on a view, or as an icon below the minimap, which only counts its openings. */
export class BattleFiveMapComp extends FuiComponent {
  isShowOpeningForGhost = false
  private boxKey = ''
  private openCount!: FuiController
  private isShownLocked = false

  override onConstruct(): void {
    super.onConstruct()
    this.openCount = this.getController('c1')
    this.visible = this.getChild('findFx').visible = false
  }

  /** Looked up each time, because a rebuilt battle creates new entities. */
  get entity(): CoreEntity | undefined {
    return CombatApi.creator.getEntity(this.boxKey) ?? undefined
  }

  setData(boxKey: Id): void {
    this.boxKey = String(boxKey)
  }

  rest(): void {
    this.boxKey = ''
  }

  ecsUpdate(): void {
    const box = this.entity?.boxComp
    if (!box) return
    this.openCount.selectedIndex = Math.min(box.openCount, COFFER_STAGES)
    this.grayed = box.openCount >= COFFER_STAGES
  }

  /** A ghost sees the marker while the coffer is in view; a human sees the markers of all coffers that he has found. */
  updateOnMap(scale: MapScale): void {
    const coffer = this.entity
    const viewer = CombatApi.viewEntity
    if (!coffer?.boxComp || !coffer.viewVisibleComp || !viewer) return
    this.ecsUpdate()
    this.place(scale)
    const isGhost = viewer.roleType === RoleType.GHOST
    const isKnown = !isGhost && (CombatApi.cofferShowInMapDebug || CombatApi.battleProxy.getCofferView(viewer.ownerBattleUserId, coffer.key))
    this.setVisible4Human(isKnown || coffer.viewVisibleComp.isInView)
    this.showLocked(isGhost && coffer.boxComp.isLock)
    this.showOpening(isGhost && alertsGhost(coffer.boxComp))
  }

  /** A coffer that is about to move is shown at its new place already. */
  place({ curScaleX, curScaleY }: MapScale): void {
    const coffer = this.entity
    if (!coffer?.positionComp) return
    const next = coffer.boxComp?.changePox
    this.setPosition((next?.x ?? coffer.positionComp.sceneX) * curScaleX, (next?.y ?? coffer.positionComp.sceneY) * curScaleY)
  }

  private setVisible4Human(isShown: boolean): void {
    if (isShown === this.visible) return
    this.visible = isShown
    if (isShown) playOnce(this.getChild<FuiMovieClip>('findFx'))
  }

  private showLocked(isLocked: boolean): void {
    if (isLocked === this.isShownLocked) return
    this.isShownLocked = isLocked
    selectPage(this, 'locked', isLocked)
    if (isLocked) bringToFront(this)
    else sendToBack(this)
  }

  private showOpening(isOpening: boolean): void {
    if (isOpening === this.isShowOpeningForGhost) return
    this.isShowOpeningForGhost = isOpening
    selectPage(this, 'isOpening', isOpening)
    const pulse = this.getChild<FuiComponent>('mc').getTransition('t0')
    if (isOpening) {
      bringToFront(this)
      pulse.play(null, -1)
    } else pulse.stop()
  }
}

/** The children "five1" to "five5". */
export function cofferMarkersIn(parent: FuiComponent): BattleFiveMapComp[] {
  return ELEMENTS.map((element) => parent.getChild(`five${element}`))
}

export function coffersOf(boxList: readonly BoxEntry[] | undefined): BoxEntry[] {
  return entriesOf(boxList).filter(({ cid, color }) => ELEMENTS.includes(color) && BattleBoxConfig.inst.getTypeData(cid)?.type === EntityType.CofferBox)
}

/** A ghost is alerted unless an item or the human of the coffer's own element opens it. */
function alertsGhost({ openUserIdList, color, isUseItemOpen }: BoxComp): boolean {
  if (isUseItemOpen) return false
  for (const userId of openUserIdList) {
    const opener = CombatApi.battleProxy.getRoleInfo(userId)
    if (opener && opener.fiveElemId !== color) return true
  }
  return false
}

function playOnce(clip: FuiMovieClip): void {
  clip.visible = true
  clip.playFrames(0, -1, 1, () => {
    clip.visible = false
  })
}

// Not for every child of these names: the announcement of an elimination has such slots too.
bindToBattleChild(BattleFiveMapComp, 'UISkin', ...ELEMENTS.map((element) => `smallMapUI/five${element}`))
bindToBattleChild(BattleFiveMapComp, 'MapSelectPosUI', ...ELEMENTS.map((element) => `mapComp/five${element}`))
