import { Log } from '#common/Log'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { ShareModuleAndroid } from '#services/share/ShareModuleAndroid'
import { SHARE_MEDIA } from '#services/share/shareMedia'

/** Which fields there are depends on what is shared. */
export interface ShareParam {
  title?: string
  desc?: string
  url?: string
  imgUrl?: string
  imgPath?: string
  /** Gets the host's code. */
  cb?: ((code: unknown) => void) | null
}

/** One button for each app. It stays until the phone has answered, or the player taps beside it. */
export abstract class CommShareWindowBase extends MyModuleWindow {
  protected param: ShareParam = {}
  private isAwaitingAnswer = false

  protected abstract onShare(target: SHARE_MEDIA): void

  override onStartUp(param: ShareParam): void {
    this.param = param
    ShareModuleAndroid.instance.setCallback((code, message) => {
      // The phone's late answer about what an earlier window has shared.
      if (!this.isAwaitingAnswer) return
      Log.i('CommShare', code, message)
      param.cb?.(code)
      this.dispose()
    })
  }

  private share(target: SHARE_MEDIA): void {
    this.isAwaitingAnswer = true
    this.onShare(target)
  }

  @Click('btnQQ')
  onQQ(): void {
    this.share(SHARE_MEDIA.QQ)
  }

  @Click('btnQzone')
  onQzone(): void {
    this.share(SHARE_MEDIA.QZONE)
  }

  @Click('btnWx')
  onWeixin(): void {
    this.share(SHARE_MEDIA.WEIXIN)
  }

  @Click('btnTl')
  onWeixinCircle(): void {
    this.share(SHARE_MEDIA.WEIXIN_CIRCLE)
  }

  @Click('shpBg')
  onBackground(): void {
    this.dispose()
  }
}
