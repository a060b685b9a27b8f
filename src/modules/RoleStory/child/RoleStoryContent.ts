import { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'

export class RoleStoryContent extends FuiComponent {
  setContent({ story }: RoleStoryTypeData): void {
    this.getChild('txtContent').text = story
    this.ensureSize()
  }
}
