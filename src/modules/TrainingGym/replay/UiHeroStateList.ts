/*
 * Fills the cards of the humans and the ghost's name, passes the battle's notifications on to the
 * card of the seat concerned, and manages one chooser that all cards share. The chooser opens
 * through SHOW_TAG_FIVE_ELEMENT and closes after a touch anywhere, so the order of these two
 * events decides whether it stays open.
 */
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { GymView } from '#modules/TrainingGym/GymView'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { GymNotes } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { UiHumanState } from '#modules/TrainingGym/replay/UiHumanState'
import type { UiTagFiveElement } from '#modules/TrainingGym/replay/UiTagFiveElement'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'

const GHOST_SEAT = 6
/** The maximum length of the name; a Chinese character counts as two. */
const GHOST_NAME = { own: 8, other: 12 }
const CHOOSER = { pitch: 95, x: -30, belowShare: 0.75 }

/** The cards of the five humans and the ghost's name. A tap on a card opens a chooser for the element that the player guesses. */
export class UiHeroStateList extends GymView {
  private ghost!: FuiObject
  private tagFiveElement!: UiTagFiveElement
  private readonly gym = TrainingControler.inst

  $TRAINING_RECORD_LOADED = this.init
  $HUMAN_HP_UPDATE = this.humanHpUpdate
  $HUMAN_FALL = this.humanFall
  $HUMAN_OUT = this.humanOut
  $FIVE_ELEMENT_EXPLO = this.fiveElementExplo
  $SHOW_TAG_FIVE_ELEMENT = this.showTagFiveElement

  override onConstruct(): void {
    super.onConstruct()
    this.hideTagFiveElement()
    FuiRoot.inst.on(FuiEvents.TOUCH_END, this.onAnyTouchEnd, this)
  }

  init(): void {
    const { heroList, aiNames } = this.gym
    const { userName } = GlobalValue.userInfo
    for (const hero of heroList) {
      const isOwn = this.gym.isMine(hero.heroUid)
      // Seats count from 1 and names from 0: seat 2 reads aiNames[1], and the ghost reads
      // aiNames[5].
      if (hero.isHuman) this.card(hero.index)?.setHero(hero, isOwn ? userName : (aiNames[hero.index - 1] ?? ''), isOwn)
      else
        this.ghost.text = isOwn ? StringUtil.subChineseStr(userName, GHOST_NAME.own) : StringUtil.subChineseStr(aiNames[GHOST_SEAT - 1] ?? '', GHOST_NAME.other)
    }
  }

  humanHpUpdate({ hero }: GymNotes['HUMAN_HP_UPDATE']): void {
    // A hero at 0 hp is left to humanFall() and humanOut().
    if (hero.hp > 0 && !hero.isOver) this.card(hero.index)?.showStanding(hero)
  }

  humanFall(hero: Hero): void {
    this.card(hero.index)?.setToFall(hero)
  }

  humanOut({ index }: Hero): void {
    this.card(index)?.setToDie()
  }

  fiveElementExplo({ index, fiveElements }: Hero): void {
    this.card(index)?.fiveComp.exploProp(fiveElements)
  }

  showTagFiveElement(seat: number): void {
    const [chooser, card] = [this.tagFiveElement, this.card(seat)]
    // The touch that led here may have scheduled the hiding already; without this the chooser
    // would vanish a frame after moving to another card.
    this.unschedule(this.hideTagFiveElement, this)
    // A second tap on the same card closes the chooser, and a revealed element leaves nothing to
    // guess.
    if (!card || card.fiveComp.isRevealed || (chooser.visible && chooser.currentIndex === seat)) {
      this.hideTagFiveElement()
      return
    }
    chooser.setTarget(card, seat)
    // For seat 3, x is 95 * 2 - 30 = 160; y lies three quarters of the way down the card.
    chooser.setPosition(CHOOSER.pitch * (seat - 1) + CHOOSER.x, card.y + CHOOSER.belowShare * card.height)
    chooser.visible = true
  }

  override dispose(): void {
    // The listener sits on the shared root, which would otherwise go on calling this list after
    // its disposal.
    FuiRoot.inst.off(FuiEvents.TOUCH_END, this.onAnyTouchEnd, this)
    super.dispose()
  }

  /** A frame later, because the touch may still become a tap on the chooser or on a card. */
  private onAnyTouchEnd(): void {
    if (this.tagFiveElement.visible) this.scheduleOnce(this.hideTagFiveElement, 0, this)
  }

  private hideTagFiveElement(): void {
    this.tagFiveElement.visible = false
  }

  private card(seat: number): UiHumanState | null {
    // Children are numbered from 0, so seat 1 is "human0".
    return this.findChild(`human${seat - 1}`)
  }
}
