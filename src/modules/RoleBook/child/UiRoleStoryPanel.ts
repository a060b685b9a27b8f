import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { SidePanel } from '#modules/RoleBook/child/SidePanel'
import type { UiRoleStoryDescitem } from '#modules/RoleBook/child/UiRoleStoryDescitem'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { showChapterLocked } from '#widgets/features/roles/showChapterLocked'

/** Hidden rows below the chapters. */
const SPARE_ROWS = 4

export class UiRoleStoryPanel extends SidePanel {
  /** The first open chapter with an unclaimed reward; 0: none. */
  firstStoryId = 0
  private txtStoryNum!: FuiObject
  private storyList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    this.storyList.onItemClick(({ roleStoryTD }: UiRoleStoryDescitem) => {
      if (roleStoryTD) openChapter(roleStoryTD)
    })
  }

  showStoryData(role: RoleTypeData): void {
    const chapters = RoleStoryConfig.inst.getRoleStoryList(role.id)
    const open = chapters.filter((chapter) => chapter.unLock)
    this.firstStoryId = open.find((chapter) => chapter.storyBonus && !chapter.hasGetReward)?.storyId ?? 0
    this.txtStoryNum.text = `${role.name}:${open.length}/${chapters.length}`
    this.storyList.itemRenderer = (index, row: UiRoleStoryDescitem) =>
      row.setStoryItemData(chapters[index], open.length, chapters[index]?.storyId === this.firstStoryId)
    this.storyList.numItems = chapters.length + SPARE_ROWS
    this.storyList.scrollToView(0)
  }
}

function openChapter(chapter: RoleStoryTypeData): void {
  if (chapter.unLock) ModuleMgr.openModule(UIDefine.RoleStory, false, { roleID: chapter.roleId, storyId: chapter.storyId })
  else showChapterLocked(chapter)
}
