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

const TARGETS: Readonly<Record<string, SHARE_MEDIA | undefined>> = {
  btnQQ: SHARE_MEDIA.QQ,
  btnQzone: SHARE_MEDIA.QZONE,
  btnWx: SHARE_MEDIA.WEIXIN,
  btnTl: SHARE_MEDIA.WEIXIN_CIRCLE,
}

/** One button for each app. It stays until the phone has answered, or the player taps beside it. */
export abstract class CommShareWindowBase extends MyModuleWindow {
  override showModal = false

  protected param: ShareParam = {}

  protected abstract onShare(target: SHARE_MEDIA): void

  override onStartUp(param: ShareParam): void {
    this.param = param
    ShareModuleAndroid.instance.setCallback((code, message) => {
      Log.i('CommShare', code, message)
      param.cb?.(code)
      this.dispose()
    })
  }

  override buttonTrigger(name: string): void {
    const target = TARGETS[name]
    if (target) this.onShare(target)
  }

  @Click('shpBg')
  onBackground(): void {
    this.dispose()
  }
}
