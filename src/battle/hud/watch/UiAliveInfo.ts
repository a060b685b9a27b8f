/*
 * Draws one role of the watch bar as a portrait with number, page and skin picture. A portrait is
 * reused for other roles, so setData sets all of this anew and clears the selection; the bar then
 * marks the followed one and sets the rank titles. Two loaders sit behind masks of different
 * shape, and at most one of them is visible.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { BundleDefine, FixType, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { isMe } from '#common/users'
import { MaskCache } from '#framework/ui/MaskCache'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

const SELECTED = '#FFFFFF'
const UNSELECTED = '#888888'

/** One hero that can be followed, in the watch bar. */
export class UiAliveInfo extends UIButton {
  /**
   * Null until the first setData. The bar reads it to learn whom a touched portrait stands for.
   */
  roleInfo: BattleRoleInfo | null = null
  private imgLoader!: ImageLoaderCom
  private imgLoaderGhost!: ImageLoaderCom

  override onConstruct(): void {
    super.onConstruct()
    // The watch bar marks whom the player follows. A touch alone changes nothing.
    this.changeStateOnClick = false
    this.imgLoader = this.pictureIn('iconContainer', 'AliveMaskCircle')
    this.imgLoader.setFixed(FixType.FIX_HEIGHT)
    this.imgLoaderGhost = this.pictureIn('iconContainerGhost', 'AliveMaskRhombus')
  }

  setData(role: BattleRoleInfo): void {
    this.roleInfo = role
    this.setSelectState(false)
    for (const name of ['txtNumB', 'txtNumW']) this.getChild(name).text = role.index
    const isHunting = CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING
    const isGhost = role.roleType === RoleType.GHOST
    const isOwn = isMe(role.userID)
    // The two flags add up to the page: 0 for another player who is no ghost, 1 for the player
    // himself, 2 for another ghost, and 2 + 1 = 3 for the player as a ghost.
    selectPage(this, 'ctrlType', (isGhost ? 2 : 0) + (isOwn ? 1 : 0))
    selectPage(this, 'ctrlCamp', isGhost)
    const skin = isHunting ? chosenSkin(role) : shownSkin(role)
    const loader = isGhost && !isHunting ? this.imgLoaderGhost : this.imgLoader
    // In a hunting battle ghosts use the first loader as well. Without a skin both are hidden, so
    // a reused portrait can't go on showing its former role.
    for (const one of [this.imgLoader, this.imgLoaderGhost]) one.visible = one === loader && !!skin
    if (skin) loader.loadBundle(BundleDefine.SKIN_LARGE_IMG, skin.smallIcon)
  }

  setSelectState(isSelected: boolean): void {
    this.selected = isSelected
    // Both loaders get the color, so it holds whichever of them is visible.
    for (const loader of [this.imgLoader, this.imgLoaderGhost]) loader.setColor(isSelected ? SELECTED : UNSELECTED)
  }

  setBattleRankTitle(title: string): void {
    this.getChild('txtBattleRankTitle').text = title
    // An empty title hides its background too.
    this.getChild('bgBattleRankTitle').visible = title !== ''
  }

  private pictureIn(name: string, shape: string): ImageLoaderCom {
    const container = this.getChild<FuiComponent>(name)
    // The mask sits on the container and the loader in its 'box' child, so the picture is cut to
    // the shape.
    container.mask = MaskCache.inst.get(BATTLE_UI, shape)
    return ImageLoaderCom.createLite(container.getChild<FuiComponent>('box'))
  }
}

/** The one that the player brought into the battle. */
function chosenSkin({ useRoleInfo }: BattleRoleInfo): RoleSkinTypeData | null | undefined {
  // Without useRoleInfo the empty value is passed on, and setData shows no picture.
  return useRoleInfo && RoleSkinConfig.inst.getTypeData(useRoleInfo.skinId)
}

/** A hero who is disguised as a thing keeps his own face here. */
function shownSkin(role: BattleRoleInfo): RoleSkinTypeData | null | undefined {
  // The entity may be absent; the result is then undefined. Keeping the face needs both
  // useRoleInfo and the status, otherwise the skin that the entity wears now is taken.
  const hero = CombatApi.creator.getEntity(role.heroUid)
  const keepsFace = role.useRoleInfo && hero?.statusComp?.hasClientRuleType(StatusDefine.STATUS_TYPE_USE_ROLEINFO_ICON)
  return keepsFace ? chosenSkin(role) : hero?.attributeComp?.roleSkinTypeData
}

bindToBattleUi(UiAliveInfo, BATTLE_UI, 'AliveInfo')
