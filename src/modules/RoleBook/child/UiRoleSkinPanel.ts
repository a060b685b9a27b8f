import { BundleDefine, LogId, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { UiRoleExpBook } from '#modules/RoleBook/child/UiRoleExpBook'
import type { UiRoleSkinItem } from '#modules/RoleBook/child/UiRoleSkinItem'
import { RoleBookDefine, RoleSkinBtnType } from '#modules/RoleBook/RoleBookDefine'
import { RoleBookEvent } from '#modules/RoleBook/RoleBookEvent'
import { hasStoryNews, markStorySeen } from '#modules/RoleBook/seenMarks'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { listOf } from '#tables/listOf'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { RoleTalentConfig } from '#tables/readers/RoleTalentConfig'
import { roleInUse } from '#widgets/features/roles/roleFacts'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'
import { SpotLightList } from '#widgets/lists/SpotLightList'
import type { RedPointButton } from '#widgets/marks/RedPointButton'
import { BOTTOM_RIGHT, showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** A strip with the role's skins, a large view of the middle one, and buttons that open the other tabs. */
export class UiRoleSkinPanel extends MyComponent(SpotLightList) {
  private expCom!: UiRoleExpBook
  private btnStory!: RedPointButton
  private btnGrowUp!: FuiButton
  private role: RoleTypeData | null = null
  protected override lerpAlpha = false
  protected override tweenTime = 0.5

  override onConstruct(): void {
    super.onConstruct()
    this.btnGrowUp.visible = false
    this.btnGrowUp.touchable = false
  }

  setSkinData(role: RoleTypeData, skin: RoleSkinTypeData): void {
    this.role = role
    this.expCom.setExpBookData(role)
    selectPage(this, 'showExpC', this.expCom.visible)
    selectPage(this, 'showEquipC', MVCMgr.roleProxy.hasRole(role.id))
    const skins = listOf(role.skinList)
    this.numItems = skins.length
    // If the skin that the account wears comes before the requested one in the list, it is selected instead. Not after a new
    // skin has been put on: the role may know of it before the account does.
    const isWorn = MVCMgr.roleProxy.getRoleInfo(role.id)?.useSkinID === skin.id
    const wanted = isWorn ? [skin.id] : [skin.id, roleInUse(RoleType.HUMAN)?.skinID, roleInUse(RoleType.GHOST)?.skinID]
    const index = skins.findIndex((id) => wanted.includes(id))
    this.scrollToView(Math.max(0, index), true)
    this.setRoleStoryData()
  }

  setRoleStoryData(): void {
    if (!this.role) return
    const { btnStory } = this
    const { id } = this.role
    const chapters = RoleStoryConfig.inst.getRoleStoryList(id).length
    btnStory.redDot = hasStoryNews(id)
    selectPage(btnStory, 'c1', chapters > 0)
    if (chapters === 0) return
    btnStory.getChild('txtChapter').text = chapters
    showPicture(btnStory.getChild('roleBox'), BundleDefine.ROLE_STORY, `${id}_t`, BOTTOM_RIGHT)
  }

  resetUI(): void {
    this.expCom.resetUI()
  }

  // --- the strip

  override onItemRender(index: number, item: FuiObject): void {
    if (!this.role) return
    const skinId = listOf(this.role.skinList)[index]
    item.touchable = skinId !== undefined
    ;(item as UiRoleSkinItem).setItemData(this.role, skinId, index)
  }

  override onSelectedIndexChange(index: number): void {
    for (const card of this.list.children as UiRoleSkinItem[]) card.onSelected(card.index === index)
    const skinId = listOf(this.role?.skinList)[index]
    const skinTD = skinId ? RoleSkinConfig.inst.getTypeData(skinId) : null
    if (skinTD) RoleBookDefine.bus.dispatchEvent(RoleBookEvent.CHANGE_ROLE_SKIN_EVENT, { roleTD: this.role, skinTD })
  }

  override updateScrollBounds(): void {
    super.updateScrollBounds()
    if (this.list.scrollPane) this.list.scrollPane.wheelEnabled = false
  }

  // --- buttons

  /** Returns the role, or null if the click came too soon after the last one. */
  private acceptClick(kind: RoleSkinBtnType): RoleTypeData | null {
    return RoleBookDefine.checkGapTime(kind) ? null : this.role
  }

  @Click('btnAttribute')
  onAttribute(): void {
    if (!this.acceptClick(RoleSkinBtnType.typeBtnAttribute)) return
    CMD.instance.operlog(LogId.Log_2913)
    RoleBookDefine.openTab(SeletRoleType.ROLE_ATTRIBUTE)
  }

  @Click('btnStory')
  onStory(): void {
    const role = this.acceptClick(RoleSkinBtnType.typeBtnStory)
    if (!role) return
    CMD.instance.operlog(LogId.Log_2910)
    if (RoleStoryConfig.inst.getRoleStoryList(role.id).length === 0) {
      Toasts.show(`${role.name}的故事正在制作中，敬请期待`)
      return
    }
    markStorySeen(role.id)
    this.btnStory.redDot = false
    RoleBookDefine.openTab(SeletRoleType.ROLE_STORY)
  }

  @Click('btnGrowUp')
  onGrowUp(): void {
    const role = this.acceptClick(RoleSkinBtnType.typeBtnGrowUp)
    if (!role) return
    if (RoleTalentConfig.inst.getRoleTalentList(role.id).length === 0) {
      Toasts.show(`${role.name}还未开启天赋成长`)
      return
    }
    RoleBookDefine.openTab(SeletRoleType.ROLE_TALENT)
    CMD.instance.operlog(LogId.Log_2914)
  }

  @Click('btnEquip')
  onEquip(): void {
    const role = this.acceptClick(RoleSkinBtnType.typeBtnEquip)
    if (!role) return
    CMD.instance.operlog(LogId.Log_2915)
    ModuleMgr.openModule(UIDefine.RoleEquip, false, { gotoPage: role.type, gotoRoleId: role.id })
  }
}
