/*
 * Draws one row of the list of community videos: the cover, a shortened title, the comments and
 * the heat. The row keeps its video, because a press hands only the row to the list's owner, which
 * reads the video from it.
 */
import { FixType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MyComponent } from '#framework/module/MyComponent'
import type { CommunityVideo } from '#modules/TvModule/video/communityVideos'
import { hotnessOf } from '#modules/TvModule/video/communityVideos'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

const TITLE_LENGTH = 24

export class TvVideoItem extends MyComponent(FuiButton) {
  video: CommunityVideo | undefined = undefined
  private comIcon!: FuiComponent
  private txtChat!: FuiObject
  private txtFire!: FuiObject

  /**
   * A virtual list reuses its rows for other videos, so everything is set anew, even the page for
   * a missing mark.
   */
  setData(video: CommunityVideo, isNew: boolean): void {
    this.video = video
    const cover = ImageLoaderCom.inside(this.comIcon)
    cover.setFixed(FixType.FIX_HEIGHT)
    cover.loadUrl(video.coverPhotoUrl)
    this.title = StringUtil.cutOutStr(video.title, TITLE_LENGTH)
    this.txtChat.text = video.comments
    this.txtFire.text = hotnessOf(video)
    selectPage(this, 'new', isNew)
  }
}
