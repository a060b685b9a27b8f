import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TvItem } from '#modules/TvModule/live/TvItem'
import { TapPause } from '#modules/TvModule/TapPause'
import { audienceTV } from '#modules/TvModule/TvEnum'
import type { TvChannel } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'

export const CARDS = 3
/** ms between the entrances, and the exits, of two cards. */
export const STAGGER = 125

/** Three cards of one channel, or the word that nobody is playing. */
export abstract class LivePage extends MyFuiComponent {
  protected channel: TvChannel = audienceTV.channel1
  /** The next filled answer plays the cards' masks. */
  protected isRefreshed = false
  private readonly retries = new TapPause('请不要点击太快哦~')

  protected abstract get cards(): readonly TvItem[]

  setRefrashFlag(isRefreshed: boolean): void {
    this.isRefreshed = isRefreshed
  }

  playCloseAni(): void {
    for (const [i, card] of this.cards.entries()) card.playCloseTrans(STAGGER * i)
  }

  @Click('btnRefresh')
  onRetry(): void {
    if (this.retries.accept()) AudienceTvHandler.instance.cmdAudienceTV(audienceTV.oper1, this.channel)
  }
}
