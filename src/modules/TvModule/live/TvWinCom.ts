import { Click } from '#framework/module/bindings'
import { CARDS_PER_PAGE, LivePage, STAGGER_MS } from '#modules/TvModule/live/LivePage'
import type { TvItem } from '#modules/TvModule/live/TvItem'
import { audienceTV, TOO_FAST } from '#modules/TvModule/TvEnum'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TvChannel, TvUser } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { Cooldown } from '#widgets/features/Cooldown'
import { selectPage } from '#widgets/selectPage'

/** How long an answer may take before the page offers to ask again. */
const PATIENCE_MS = 1000

/** The page of the channels for streaks, humans and ghosts. It shows three players at a time. */
export class TvWinCom extends LivePage {
  private winList!: FuiList
  private noCom!: FuiObject
  /** true: when the next players arrive, their cards appear one after another. */
  private isFirstOpen = true
  private readonly changes = new Cooldown(1, TOO_FAST)

  protected get cards(): readonly TvItem[] {
    return this.winList.children as TvItem[]
  }

  override onConstruct(): void {
    super.onConstruct()
    for (let i = 0; i < CARDS_PER_PAGE; i++) this.winList.addFromPool()
  }

  /** null: it isn't known yet who plays. */
  setWinData(entries: readonly TvUser[] | null, channel: TvChannel): void {
    this.channel = channel
    this.unschedule(this.showEmpty)
    this.noCom.visible = !!entries
    if (!entries) this.scheduleOnce(this.showEmpty, PATIENCE_MS)
    selectPage(this, 'typeC', !!entries?.length)
    if (!entries?.length) return
    for (const [i, card] of this.cards.entries()) {
      card.setTvItem(channel, entries[i])
      if (this.isFirstOpen) card.playStartTrans(STAGGER_MS * i)
      else card.stopStartTrans()
      if (this.isRefreshed) card.playMaskAni()
    }
    this.isFirstOpen = this.isRefreshed = false
  }

  private readonly showEmpty = () => {
    this.noCom.visible = true
  }

  setFirstOpenFlag(isFirstOpen: boolean): void {
    this.isFirstOpen = isFirstOpen
  }

  resetUI(): void {
    this.isFirstOpen = true
  }

  updateFocus(): void {
    for (const card of this.cards) card.updateFocus()
  }

  @Click('btnChange')
  onChangeBatch(): void {
    if (!this.changes.accepts()) return
    this.isFirstOpen = true
    AudienceTvHandler.instance.cmdAudienceTV(audienceTV.oper3, this.channel)
  }
}
