/*
 * Tells the player in a toast which role level opens a story chapter.
 */
import { Toasts } from '#framework/ui/Toasts'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'

export function showChapterLocked({ unLockLevel, storyId }: RoleStoryTypeData): void {
  Toasts.show(`当前角色不足${unLockLevel}级，第${storyId}章未解锁`)
}
