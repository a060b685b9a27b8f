/*
 * Draws and updates one tag for a map entity that isn't a player. initData ties the tag to its
 * entity and table row and starts loading the icon; until the icon arrives, ticks move the tag and
 * decide its visibility but leave the look alone. Each tick works out the new position, then
 * visibility, then the look by kind of entity, and moves the tag last. On maps other than the
 * small one, a tag with a click script can also take taps and cast a skill on its entity.
 */
import type { AttributeComp } from '#battle/comps/AttributeComp'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { isViewedUser } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { MapScale } from '#battle/hud/minimap/BattleSmallMapComp'
import { bringToFront } from '#battle/hud/minimap/marks/stacking'
import { passedTime } from '#common/BattleTime'
import { BundleDefine, MapUseType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { SmallMapTagTypeData } from '#tables/readers/SmallMapTagConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPageIfThere } from '#widgets/selectPage'

/** The only click script there is: casts a skill on the tag's entity. */
const CAST_SCRIPT = '1001'
/** A value of `crowStatus`. */
const CAWING = 1
/** View units; a statue that moves farther at once has been swapped. */
const JUMP = 5

/** The tag of anything on the map that isn't a player: a lamp, a statue, a crow, an escape door. */
export class BattleOtherPointComp extends FuiComponent {
  ownerEnity!: CoreEntity
  ownerHashCode = ''
  smallMapTagTypeData!: SmallMapTagTypeData
  /** Given by the skill that has opened the map. */
  m_pExData: unknown = null
  /**
   * Null while an icon is loading. OnEcsUpdate and isKnownToViewer test it before they rely on the
   * icon.
   */
  private iconView: FuiComponent | null = null
  /**
   * The state last put on the icon, kept so that pages and stacking change only when the state
   * does.
   */
  private isShownSelected = false
  private isShownOwn = false
  private use = MapUseType.SMALL

  get isViewComp(): boolean {
    return isViewedUser(this.ownerEnity.ownerBattleUserId)
  }

  /**
   * The entity, the row and the use must be stored before setImg and takesTaps, since both the
   * icon's owner page and the tap test read them.
   */
  initData(entity: CoreEntity, row: SmallMapTagTypeData, exData: unknown, use: MapUseType): void {
    this.ownerEnity = entity
    this.ownerHashCode = entity.hashCode
    this.smallMapTagTypeData = row
    this.m_pExData = exData
    this.use = use
    // An entity with a visibleComp stays hidden until a tick has asked that component. One without
    // it is shown at once, and isKnownToViewer later keeps this value unless a special case
    // applies.
    this.visible = !entity.visibleComp
    this.setImg(row.res)
    if (this.takesTaps) this.node.on('touch-start', this.onTouchStart, this)
  }

  /** Taps on others' things are for the map behind them. */
  private get takesTaps(): boolean {
    // Evaluated once, in initData: a later change of the controlled entity neither adds nor
    // removes the touch listener. Without a controlled entity, ownership doesn't restrict taps.
    const { controlEntity } = CombatApi
    const isPlayers = !controlEntity || controlEntity.ownerBattleUserId === this.ownerEnity.ownerBattleUserId
    return !!this.smallMapTagTypeData.clickScript && this.use !== MapUseType.SMALL && isPlayers
  }

  OnEcsUpdate({ curScaleX, curScaleY }: MapScale): void {
    const position = this.ownerEnity.positionComp
    if (!position || GlobalValue.isInSettlement) return
    const x = position.sceneX * curScaleX
    const y = position.sceneY * curScaleY
    // Compared with the tag's old position, so this has to run before setPosition. With x at 100,
    // a move to 105 is no jump, but a move to 106 is.
    const hasJumped = Math.abs(x - this.x) > JUMP || Math.abs(y - this.y) > JUMP
    this.visible = this.isKnownToViewer()
    if (this.visible && this.iconView) this.updateOther(this.iconView, hasJumped)
    this.setPosition(x, y)
  }

  setImg(res: string): void {
    // Cleared before the old children are removed, so that no tick works on the previous icon
    // while the next one loads.
    this.iconView = null
    this.removeChildren(0, -1, true)
    const loader = centred(this).addChild(ImageLoaderCom.createLite())
    loader.loadFuiObj<FuiComponent>(BundleDefine.SMALL_MAP_POINT, BundleDefine.SMALL_MAP_POINT, res, null, (iconView) => {
      this.iconView = iconView
      this.setSize(iconView.width, iconView.height)
      // Centres the loader on the icon's size, which is known only now. A loader 40 wide with an
      // icon 60 wide is placed at x = 10.
      loader.setPosition((iconView.width - loader.width) / 2, (iconView.height - loader.height) / 2)
      this.showOwner(iconView, this.isViewComp)
    })
  }

  private showOwner(iconView: FuiComponent, isOwn: boolean): void {
    // Remembered so that updateOther switches the page only when ownership, as seen by the viewed
    // user, has changed. Somebody else's tag on a large map gets page 2 + 1 = 3.
    this.isShownOwn = isOwn
    // Pages: the viewer's own, small and large; somebody else's, small and large.
    selectPageIfThere(iconView, 'iconType', (isOwn ? 0 : 2) + (this.use === MapUseType.SMALL ? 0 : 1))
  }

  private isKnownToViewer(): boolean {
    const { key, subType, attributeComp, positionComp, viewVisibleComp, visibleComp } = this.ownerEnity
    const { viewEntity, battleProxy } = CombatApi
    // Until its icon has loaded, a crow falls through to the general visibility test below.
    if (this.iconView && isCrow(attributeComp)) {
      // The sound radius is squared before the comparison: a crowSoundDis of 10 admits results of
      // getDistance up to 100.
      return attributeComp.crowStatus === CAWING && CombatMath.getDistance(viewEntity?.positionComp, positionComp) <= attributeComp.crowSoundDis ** 2
    }
    if (subType !== EntitySubType.EscapeDoor) return visibleComp?.visible ?? this.visible
    // An escape door is known while it is in view, once the viewer has it on record, or as soon as
    // no more than one human is left alive.
    return !!viewVisibleComp?.isInView || battleProxy.getEscapeDoorView(viewEntity?.ownerBattleUserId, key) || battleProxy.getAliveHumNum() <= 1
  }

  private updateOther(iconView: FuiComponent, hasJumped: boolean): void {
    const isOwn = this.isViewComp
    // The viewed user can change during the battle, so ownership is checked again in each update.
    if (isOwn !== this.isShownOwn) this.showOwner(iconView, isOwn)
    const { subType, attributeComp, sceneElementComp } = this.ownerEnity
    if (isCrow(attributeComp)) {
      const wokenByGhost = CombatApi.battleProxy.getRoleInfo(attributeComp.touchSingUserID)?.roleType === RoleType.GHOST
      selectPageIfThere(iconView, 'icon', !wokenByGhost)
    } else if (subType === EntitySubType.ElectricGenerator || subType === EntitySubType.Lamp) {
      const state = iconView.getControllerAt(0)
      if (state && sceneElementComp) state.selectedIndex = sceneElementComp.status
    } else if (subType === EntitySubType.SandStatue) {
      // A swapped statue is raised above the other tags. Only the viewer's own statues show
      // whether they are selected.
      if (hasJumped) bringToFront(this)
      if (isOwn) this.showSelected(iconView, this.ownerEnity.skillItemEffectComp?.selected ?? false)
    }
  }

  private showSelected(iconView: FuiComponent, isSelected: boolean): void {
    if (isSelected === this.isShownSelected) return
    this.isShownSelected = isSelected
    selectPageIfThere(iconView.findChild<FuiLoader>('compLoader')?.component, 'c1', isSelected)
    if (isSelected) bringToFront(this)
  }

  /** The skill is the viewed hero's. While the player looks through somebody else's eyes, a tap does nothing. */
  private onTouchStart(): void {
    const script = this.smallMapTagTypeData.clickScript
    // The entity must be able to take a skill effect and belong to the viewed user. The listener
    // was attached according to the controlled entity, so this second test covers the case where
    // the two differ.
    if (String(script?.name) !== CAST_SCRIPT || !this.ownerEnity.skillItemEffectComp || !this.isViewComp) return
    const skill = CombatApi.viewEntity?.skillComp?.getSkillInfo(Number(script?.param?.skillId))
    if (!skill) return
    // Set ahead of the cast, as the current time plus a fixed allowance.
    skill.sendTime = passedTime() + CombatDefine.CLIEN_SEND_TIME
    CombatApi.link.skills.cast({ skillId: skill.skillId, effectUid: this.ownerEnity.key })
    CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)?.hide()
  }
}

/**
 * Crows are told by their attribute values, not by subType: a sound radius above 0 or a crowStatus
 * other than 0 is enough.
 */
function isCrow(attributes: AttributeComp | undefined): attributes is AttributeComp {
  return !!attributes && (attributes.crowSoundDis > 0 || attributes.crowStatus !== 0)
}

bindToBattleUi(BattleOtherPointComp, BATTLE_UI, 'OtherPointComp')
