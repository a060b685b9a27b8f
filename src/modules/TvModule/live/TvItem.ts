/*
 * Runs the animations of a card around the content in tvLoader. setTvItem passes the player on to
 * that content, while t0 lets the card appear and t1 lets it leave. Both may start with a delay,
 * and each new start or stop cancels what is still waiting, so the last call wins.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TvItemCom } from '#modules/TvModule/live/TvItemCom'
import type { TvItemMaskAni } from '#modules/TvModule/live/TvItemMaskAni'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { TvChannel, TvUser } from '#session/handlers/AudienceTvHandler'
import { playedByCode } from '#widgets/effects'
import { selectPage } from '#widgets/selectPage'

/** The frame of a card, with the animations for appearing, disappearing and flickering. The content is a `TvItemCom`. */
export class TvItem extends MyFuiComponent {
  private com!: FuiComponent
  private tvLoader!: FuiLoader
  private aniLoader!: FuiLoader

  private get contents(): TvItemCom {
    return this.tvLoader.component as TvItemCom
  }

  override onConstruct(): void {
    super.onConstruct()
    for (const name of ['t0', 't1']) playedByCode(this.getTransition(name))
    // It lies above the card's buttons.
    this.aniLoader.touchable = false
  }

  setTvItem(channel: TvChannel, entry: TvUser | undefined): void {
    selectPage(this.com, 'typeC', entry !== undefined)
    // Without a player the content keeps its previous one; only the page of typeC changes.
    if (entry) this.contents.setTvItem(channel, entry)
  }

  updateFocus(): void {
    this.contents.setFocus()
  }

  playStartTrans(delay: number): void {
    // Has to come before com is hidden, because it makes com visible again.
    this.stopStartTrans()
    this.com.visible = false
    this.scheduleOnce(() => {
      this.com.visible = true
      this.getTransition('t0').play()
    }, delay)
  }

  stopStartTrans(): void {
    this.unScheduleAll()
    this.getTransition('t1').stop()
    // Its end takes back what the closing animation has moved. Setting the place wouldn't.
    const appearance = this.getTransition('t0')
    appearance.play()
    appearance.stop()
    this.com.visible = true
    this.visible = true
  }

  playCloseTrans(delay: number): void {
    // An appearance that is still waiting would otherwise show the card again while it leaves.
    this.unScheduleAll()
    this.scheduleOnce(() => this.getTransition('t1').play(), delay)
  }

  playMaskAni(): void {
    selectPage(this.com, 'aniCtrl', 1)
    const mask = this.aniLoader.component as TvItemMaskAni
    // Page 1 holds only as long as the clip plays; its end switches back to page 0.
    mask.playMaskAni(() => selectPage(this.com, 'aniCtrl', 0))
  }
}
