import { MEDIATYPE } from '#common/define/Enums'
import { android, ios } from '#framework/host/calls'
import { globals } from '#platform/util/globals'
import { SHARE_MEDIA } from '#services/share/shareMedia'

export interface ShareItem {
  type: MEDIATYPE
  /** `thumb`: the address of a picture, or the path of its file. */
  data: { title?: string; thumb?: string; description?: string; url?: string }
}

export type ShareResult = (result: unknown, detail: unknown) => void

/** Hands what is shared to the phone app, whichever its system; in a browser nothing happens. */
export class ShareModuleAndroid {
  static readonly instance = new ShareModuleAndroid()
  private callback: ShareResult | null = null

  setCallback(callback: ShareResult | null): void {
    this.callback = callback
  }

  share(platform: SHARE_MEDIA, title: string, items: ShareItem[]): void {
    const texts = [SHARE_MEDIA[platform], title, JSON.stringify(items)]
    android('ShareModule', 'share', 'void', ...texts)
    ios('ZKIOSPlugin', 'ShareToIOSPlatform:andTitle:andData:', 'void', ...texts)
  }

  shareTextImageUrl(platform: SHARE_MEDIA, title: string, description: string, thumb: string, url: string): void {
    this.share(platform, '', [{ type: MEDIATYPE.WEB, data: { title, thumb, description, url } }])
  }

  /** A picture is shared without a title. */
  shareTextImage(platform: SHARE_MEDIA, _title: string, image: string): void {
    this.share(platform, 'title', [{ type: MEDIATYPE.IMAGE, data: { thumb: image } }])
  }

  shareScreenShot(platform: SHARE_MEDIA, title: string): void {
    this.share(platform, title, [{ type: MEDIATYPE.SCREEN, data: {} }])
  }

  /** Called by the host. */
  onShareResultCallback(result: unknown, detail: unknown): void {
    this.callback?.(result, detail)
  }
}

globals.publish('shareModule', ShareModuleAndroid.instance)
