/*
 * Shares a title and a local image path with the tapped app; absent fields are sent as empty
 * strings.
 */
import { CommShareWindowBase } from '#modules/CommShare/CommShareWindowBase'
import { ShareModuleAndroid } from '#services/share/ShareModuleAndroid'
import type { SHARE_MEDIA } from '#services/share/shareMedia'

export class CommShareWindowImage extends CommShareWindowBase {
  /**
   * Called by the base class after it has begun to wait for the answer.
   */
  protected onShare(target: SHARE_MEDIA): void {
    ShareModuleAndroid.instance.shareTextImage(target, this.param.title ?? '', this.param.imgPath ?? '')
  }
}
