import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TvItem } from '#modules/TvModule/live/TvItem'
import { audienceTV } from '#modules/TvModule/TvEnum'
import type { TvChannel } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { Cooldown } from '#widgets/features/Cooldown'

export const CARDS_PER_PAGE = 3
/** The cards appear and disappear one after another, with this delay. */
export const STAGGER_MS = 125

/** Shows three cards of one channel, or a text that nobody is playing. */
export abstract class LivePage extends MyFuiComponent {
  protected channel: TvChannel = audienceTV.channel1
  /** true: when the next players arrive, the cards flicker. */
  protected isRefreshed = false
  private readonly retries = new Cooldown(1, '请不要点击太快哦~')

  protected abstract get cards(): readonly TvItem[]

  setRefrashFlag(isRefreshed: boolean): void {
    this.isRefreshed = isRefreshed
  }

  playCloseAni(): void {
    for (const [i, card] of this.cards.entries()) card.playCloseTrans(STAGGER_MS * i)
  }

  @Click('btnRefresh')
  onRetry(): void {
    if (this.retries.accepts()) AudienceTvHandler.instance.cmdAudienceTV(audienceTV.oper1, this.channel)
  }
}
