/*
 * Lists the community's videos, newest first, and opens the chosen one in the TV module. Data goes
 * one way: a refresh only asks the server, and onCommUpdate later takes the sorted list from the
 * model and sets the number of rows. The rows share the model's own records, so a mark set here,
 * such as down, is found at the next press. The tab also owns the upload window and disposes of it
 * together with itself.
 */
import { ChannelFun } from '#common/ChannelFun'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { VideoChanges } from '#models/vo/videos'
import { PLAY_VIDEO } from '#modules/TvModule/TvEnum'
import type { CommunityVideo } from '#modules/TvModule/video/communityVideos'
import { isNew, listedVideos, markSeen, TAKEN_DOWN } from '#modules/TvModule/video/communityVideos'
import type { TvVideoItem } from '#modules/TvModule/video/TvVideoItem'
import { TvVideoUpWin } from '#modules/TvModule/video/TvVideoUpWin'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { selectPage } from '#widgets/selectPage'

const UPLOAD_HINT_SHOWN = 'TvVideoOpen'

/**
 * A channel without a row in the table may upload, since only a truthy tvUp forbids it.
 */
const isUploadAllowed = (channel: string | undefined) => !ChannelShieldConfig.inst.getTypeData(channel, false)?.tvUp

/** The tab of the community's videos. */
export class TvVideoCom extends MyFuiComponent {
  private winList!: FuiList
  private btnUp!: FuiObject
  private grpEmptyUp!: FuiObject
  private videos: CommunityVideo[] = []
  private uploadWindow: TvVideoUpWin | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.grpEmptyUp.visible = this.btnUp.visible = isUploadAllowed(ChannelFun.getPidRaw?.())
    this.winList.itemRenderer = (index, row) => (row as TvVideoItem).setData(this.videos[index], isNew(this.videos[index]))
    this.winList.setVirtual()
    this.winList.onItemClick((row) => this.choose((row as TvVideoItem).video!))
    // The model may already have videos when the tab is built, so they are shown without waiting
    // for a notification.
    this.onCommUpdate()
  }

  /** Only requests the videos. The list is updated by the model's notification. */
  @Click('btnRefresh')
  async onRefresh(): Promise<void> {
    // The tab may have been closed or left during the wait, and the upload window must not appear
    // over something else then.
    if (!(await isAccepted(CommunityVideoHandler.instance.videoList())) || this.isDisposed || !this.onStage) return
    if (LocalStorageMgr.instance.getLocalStorage(UPLOAD_HINT_SHOWN) || !isUploadAllowed(ChannelFun.getPid?.())) return
    // Stored before the window opens, so it comes up by itself only once; after that it takes a
    // press on a button.
    LocalStorageMgr.instance.setLocalStorage(UPLOAD_HINT_SHOWN, '1')
    this.onUp()
  }

  @Click('btnUp')
  @Click('btnUp2')
  onUp(): void {
    // Without this an earlier window would lose its only reference here, and dispose couldn't
    // reach it.
    this.closePopup()
    this.uploadWindow = new TvVideoUpWin()
    this.uploadWindow.show()
  }

  onCommUpdate(): void {
    // The renderer reads this array by index, so it must be replaced before the number of rows
    // changes.
    this.videos = listedVideos()
    this.winList.numItems = this.videos.length
    selectPage(this, 'empty', this.videos.length === 0)
  }

  /** A video that is taken down keeps its row until the next refresh. */
  onVideoChange({ idsRemove, idsUrlChange }: VideoChanges): void {
    if (idsUrlChange?.length) void this.onRefresh()
    else for (const video of this.videos) if (idsRemove?.includes(video.id)) video.down = true
  }

  closePopup(): void {
    this.uploadWindow?.dispose()
    this.uploadWindow = null
  }

  override dispose(): void {
    this.closePopup()
    super.dispose()
  }

  private choose(video: CommunityVideo): void {
    if (video.down) {
      Toasts.show(TAKEN_DOWN)
      void this.onRefresh()
      return
    }
    ModuleMgr.openModule(UIDefine.TvModule, true, { type: PLAY_VIDEO, data: video })
    markSeen(video)
  }
}
