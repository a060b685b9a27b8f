import { MyComponent } from '#framework/module/MyComponent'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import { selectPage } from '#widgets/selectPage'

/** Pages of "condtionC". */
enum Mark {
  NONE,
  REWARD,
  NEXT_TO_OPEN,
}

function markOf(chapter: RoleStoryTypeData, openCount: number): Mark {
  if (chapter.unLock) return chapter.storyBonus && !chapter.hasGetReward ? Mark.REWARD : Mark.NONE
  return chapter.storyId === openCount + 1 ? Mark.NEXT_TO_OPEN : Mark.NONE
}

export class UiRoleStoryDescitem extends MyComponent(FuiButton) {
  roleStoryTD: RoleStoryTypeData | undefined = undefined
  private txtDesc!: FuiObject
  private txtLock!: FuiObject
  private fingerBox!: FuiComponent

  setStoryItemData(chapter: RoleStoryTypeData | undefined, openCount: number, showsFinger: boolean): void {
    this.roleStoryTD = chapter
    this.visible = !!chapter
    if (!chapter) return
    const mark = markOf(chapter, openCount)
    selectPage(this, 'isOpenC', chapter.unLock)
    selectPage(this, 'condtionC', mark)
    this.txtDesc.text = `${chapter.storyId}.${chapter.chapterName}`
    this.txtDesc.grayed = !chapter.unLock
    this.txtLock.text = mark === Mark.NEXT_TO_OPEN ? `Lv.${chapter.unLockLevel}解锁` : ''
    RoleBookDefine.finger.pointAt(this.fingerBox, showsFinger)
  }
}
