import { LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { PLAY_VIDEO } from '#modules/TvModule/TvEnum'
import { TvWindow } from '#modules/TvModule/TvWindow'
import type { CommunityVideo } from '#modules/TvModule/video/communityVideos'
import { TvVideoPlayWindow } from '#modules/TvModule/video/TvVideoPlayWindow'
import { CMD } from '#net/CMD'
import { cancelWatching } from '#widgets/features/watchLive'

export interface TvParams {
  /** `PLAY_VIDEO`: opens the player with the video in `data`. */
  type?: number
  data?: CommunityVideo
}

export class TvMediator extends MyModuleMediator<TvParams> {
  override startModule(params: TvParams = {}, isPreload = false): void {
    super.startModule(params, isPreload)
    this.delayClose = false
    CMD.instance.operlog(LogId.Log_2012)
    if (params.type === PLAY_VIDEO) {
      this.openModuleWindow(TvVideoPlayWindow, 'TvVideoPlayUI', { showLoading: true, startArgs: [params], ready: () => this.dispatchModuleOpenComplete() })
      return
    }
    const ready = () => {
      this.dispatchModuleOpenComplete()
      this.sendNotification(MainNotes.OPEN_AUDIENCE_TV)
    }
    this.openModuleWindow(TvWindow, 'MainUI', { showLoading: true, ready })
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.HUD_WINDOW_OPENED]
  }

  override handleNotification(): void {
    if (!this.delayClose) return
    this.delayClose = false
    this.closeModule()
  }

  override onClose(): void {
    if (!this.delayClose) super.onClose()
  }

  protected override onLeave(): void {
    cancelWatching()
  }
}
