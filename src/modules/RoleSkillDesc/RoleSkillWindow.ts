/*
 * Shows a role's large picture and a list of its skills, with RoleSkillDescItem filling the rows.
 * The row class and the fixed looks are set up by the init methods; whatever depends on the role
 * is replaced by setData. The window can be hidden and started again, so setData has to leave
 * nothing over from the role before.
 */
import { BundleDefine } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { RoleSkillDescItem } from '#modules/RoleSkillDesc/RoleSkillDescItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { listOf } from '#tables/listOf'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'
import { showPicture } from '#widgets/pictures/showPicture'

export interface RoleSkillDescParams {
  roleTD?: RoleTypeData | null
}

const FRAME_STYLE = 2
const PICTURE_SCALE = 0.7

/** Shows a role's picture and describes its skills. */
export class RoleSkillWindow extends MyModuleWindow {
  override _autoSize = false
  private chartCom!: FuiComponent
  private txtTitle!: FuiObject
  private skillList!: FuiList

  protected override initComponents(): void {
    // The renderer in setData calls a method of this class on the rows, so they have to be created
    // as it.
    this.registerComponent('SkinDescItem', RoleSkillDescItem)
  }

  protected override initView(): void {
    super.initView()
    this.windowFrame?.setTitleType(FRAME_STYLE)
    this.chartCom.getChild('box').setScale(PICTURE_SCALE, PICTURE_SCALE)
  }

  override onStartUp({ roleTD }: RoleSkillDescParams = {}): void {
    // A start without a role keeps the content that is there.
    if (roleTD) this.setData(roleTD)
  }

  setData(role: RoleTypeData): void {
    const skills = listOf(role.showSkills)
    const title = StringUtil.toUbbHEX(`${GlobalValue.campName[role.type]}·${role.name}技能`, '#BBE5FD', 31)
    // Without a frame the window's own text has the title.
    if (this.windowFrame) this.windowFrame.title = title
    // Emptied when there is a frame, so that the title doesn't appear twice.
    this.txtTitle.text = this.windowFrame ? '' : title
    // Replaced for each role, because it holds on to this call's skills and role. It is set before
    // numItems, so that rows drawn for the new count already take the new data.
    this.skillList.itemRenderer = (index, row: RoleSkillDescItem) => row.setData(skills[index], role)
    this.skillList.numItems = skills.length
    // The list may still be scrolled down from the role before.
    this.skillList.scrollPane?.scrollToTop()
    showPicture(this.chartCom.getChild('box'), BundleDefine.SKIN_LARGE_IMG, defaultSkinOf(role).bigIcon)
  }

  /** Only the window closes; the module stays open for the next role. */
  @Click('bgCom')
  onBackground(): void {
    this.hide()
  }
}
