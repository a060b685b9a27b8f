/*
 * Puts a chapter's story into the text field and then calls ensureSize, because the window scrolls
 * the list right afterwards.
 */
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'

export class RoleStoryContent extends FuiComponent {
  setContent({ story }: RoleStoryTypeData): void {
    this.getChild('txtContent').text = Tagged.of(story)
    this.ensureSize()
  }
}
