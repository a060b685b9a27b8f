/*
 * Draws the announcement held by the activity proxy, with an optional title and picture, and then
 * marks it as read. A data update draws it again through the same method. Without an announcement
 * nothing is drawn or marked.
 */
import { BundleDefine } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/** The server's news. Only what has been shown counts as read. */
export class AnnouncementUI extends MyModuleWindow {
  override _autoSize = false
  private lblContent!: FuiObject
  private imageContainer!: FuiComponent
  private picture: ImageLoaderCom | undefined = undefined

  protected override AdaptAfter(): void {
    this.getChildRecursive('$bg').fillScreen()
  }

  override onStartUp(): void {
    const { announcement } = MVCMgr.activityProxy
    if (!announcement) return
    const { title, info = '', imgRes } = announcement
    this.lblContent.text = title ? Tagged.of(`[b]${title}[/b]\n${info}`) : Tagged.of(info)
    selectPage(this.contentPane, 'showImg', !!imgRes)
    if (imgRes) {
      // The loader is created for the first picture and used again for later ones, so redrawing
      // doesn't pile up loaders in the container.
      this.picture ??= ImageLoaderCom.create(this.imageContainer)
      this.picture.loadBundle(BundleDefine.ANNOUNCEMENT_IMG, imgRes)
    }
    MVCMgr.activityProxy.readAnnouncement()
  }

  $ANNOUNCEMENT_DATA_UPDATE(): void {
    // Off stage this must not run, since it would mark unseen news as read.
    if (this.onStage) this.onStartUp()
  }
}
