import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { TitleTypeData } from '#tables/readers/TitleConfig'
import { showTitleIcon } from '#widgets/features/profile/titlePictures'

export class TitleGainListItem extends MyComponent(FuiButton) {
  declare typeData: TitleTypeData
  private iconContainer!: FuiComponent

  setData(title: TitleTypeData): void {
    this.typeData = title
    this.title = title.name
    // The window decides whether another title may be chosen, so a tap doesn't select the row.
    this.changeStateOnClick = false
    showTitleIcon(this.iconContainer, title.resId)
  }
}
