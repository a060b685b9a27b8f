/*
 * Fills a full-screen hint with the gift's effect, sound and amount, and counts the heroism up
 * beside it. The hint closes when the effect has finished or on a tap after the first two seconds.
 * The same component serves the next gift, so `initData` begins by clearing timers and the effect
 * of the last one. The effect is borrowed, and goes back in `freeEffect`.
 */
import { above } from '#common/above'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommConfig } from '#tables/readers/CommConfig'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { onTapInBattle, playIn, playSound, QueueTurns } from '#widgets/hints/hintParts'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { ON_ANI_PLAY_COMPLETE } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

const IGNORE_TAPS_MS = 2000

/** Shown after the player has sent a gift: plays the gift's animation and counts his heroism up. */
export class SendGiftHintCom extends MyFuiComponent {
  private comGiftImg!: FuiComponent
  private txtGiftCount!: FuiObject
  private txtHeroism!: FuiObject
  private txtHeroismAdd!: FuiObject

  private readonly turns = new QueueTurns()
  private shownAt = 0
  private effect: AniDbSkin | null = null

  override onConstruct(): void {
    super.onConstruct()
    onTapInBattle(this, () => this.onTap())
  }

  initData(giftID: number, num: number, heroism: number, totalHeroism: number, cookie?: number): void {
    this.unScheduleAll()
    this.turns.hold(cookie)
    this.shownAt = now()
    this.touchable = true
    // Has to come before `play`, which overwrites the field: the old effect would stay in the
    // picture, and its end would close the new hint.
    this.freeEffect()
    this.coverScreen()
    const gift = GiftConfig.inst.getDataByGiftId(giftID)
    // With an unknown gift there is no effect to end the hint, so a tap has to close it.
    if (gift) this.play(gift)
    this.txtGiftCount.text = `x${num}`
    this.txtGiftCount.visible = num > 1
    this.txtHeroismAdd.text = `+${heroism}`
    this.countUp(heroism, totalHeroism)
    playIn(this)
  }

  private play({ musicID, fxRes }: GiftTypeData): void {
    if (musicID) {
      // Silences the music of other gifts first, so that two tunes don't overlap.
      above.SoundMgr?.instance.stopMulEffect(GiftConfig.inst.musicIdList)
      playSound(musicID)
    }
    this.effect = DBParser.instance.getDbSkin('giftFx', fxRes)
    if (!this.effect) return
    this.comGiftImg.addChild(this.effect)
    this.effect.setPosition(this.comGiftImg.width / 2, this.comGiftImg.height / 2)
    this.effect.node.on(ON_ANI_PLAY_COMPLETE, this.close, this)
    this.effect.show()
    this.effect.play()
  }

  /** Counts up what was added, in a second at most. */
  private countUp(added: number, total: number): void {
    // Uses the first and third value of the list: the delay before the count, and its longest
    // duration. They default to 0 and 1.
    const [delay = 0, , longestSeconds = 1] = CommConfig.inst.getTypeData('sendGiftParam')?.list ?? []
    this.txtHeroism.text = total - added
    const begin = () => {
      const began = now()
      const step = () => {
        const seconds = (now() - began) / 1000
        const isOver = seconds >= 1 || seconds > longestSeconds
        // With a total of 500 of which 100 are new, the text starts at 400, shows 425 after 0.25
        // seconds and ends at exactly 500. If the longest duration is 0.5, the first step after
        // that jumps to 500.
        this.txtHeroism.text = isOver ? total : Math.floor(total - added + added * seconds)
        if (isOver) this.unschedule(step)
      }
      this.schedule(step, 0)
    }
    this.scheduleOnce(begin, delay)
  }

  @Click()
  protected onTap(): void {
    if (now() - this.shownAt >= IGNORE_TAPS_MS) this.close()
  }

  private close(): void {
    // Blocks further taps until `initData` turns them on again.
    this.touchable = false
    this.removeFromParent()
    this.turns.end()
  }

  /** Removes the listener too, because the effect will be reused elsewhere. */
  private freeEffect(): void {
    // `off` needs the same event, method and target as `on` in `play`, or the listener stays.
    this.effect?.node.off(ON_ANI_PLAY_COMPLETE, this.close, this)
    this.effect?.free()
    this.effect = null
  }

  override dispose(): void {
    // Gives the effect back while the hint still exists, so that it isn't disposed along with its
    // parent.
    this.freeEffect()
    super.dispose()
  }
}
