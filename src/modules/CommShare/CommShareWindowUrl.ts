/*
 * Shares a link with title, description and thumbnail address in the tapped app; absent fields are
 * sent as empty strings.
 */
import { CommShareWindowBase } from '#modules/CommShare/CommShareWindowBase'
import { ShareModuleAndroid } from '#services/share/ShareModuleAndroid'
import type { SHARE_MEDIA } from '#services/share/shareMedia'

export class CommShareWindowUrl extends CommShareWindowBase {
  protected onShare(target: SHARE_MEDIA): void {
    const { title = '', desc = '', imgUrl = '', url = '' } = this.param
    ShareModuleAndroid.instance.shareTextImageUrl(target, title, desc, imgUrl, url)
  }
}
