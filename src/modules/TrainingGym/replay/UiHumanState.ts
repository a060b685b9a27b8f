import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { LIVES } from '#modules/TrainingGym/gameLogic/Hero'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { UiHumanFiveComp } from '#modules/TrainingGym/replay/UiHumanFiveComp'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { hideUntilPlayed, showAndPlay } from '#widgets/effects'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Pages of "state". The last two are also the styles of a downed and of an eliminated human. */
enum State {
  Healthy,
  Injured,
  Down,
  Out,
}

const NAME_LENGTH = 8
/** The percentage that the bar shows for a downed human. */
const DOWNED_HP = 30

/** A human's card: name, health, lives and element. */
export class UiHumanState extends MyFuiComponent {
  fiveComp!: UiHumanFiveComp
  private hurtAnim!: FuiComponent
  private hpProgress!: FuiProgressBar
  private nameTxt!: FuiObject
  private meIndexTxt!: FuiObject
  private otherIndexTxt!: FuiObject
  private index = 0

  override onConstruct(): void {
    super.onConstruct()
    hideUntilPlayed(this.hurtAnim)
  }

  setHero(hero: Hero, name: string, isOwn: boolean): void {
    this.index = hero.index
    this.meIndexTxt.text = this.otherIndexTxt.text = hero.index
    this.nameTxt.text = StringUtil.subChineseStr(name, NAME_LENGTH)
    selectPage(this, 'isMe', isOwn)
    if (hero.isOver) this.setToDie()
    else if (hero.hp === 0) this.setToFall(hero, false)
    else this.showStanding(hero, false)
    if (hero.isOver || hero.life < LIVES) this.fiveComp.exploProp(hero.fiveElements)
  }

  showStanding({ hp, maxHp, life }: Hero, isAnimated = true): void {
    this.updateHpProgress((hp / maxHp) * 100, isAnimated)
    this.show(hp < maxHp ? State.Injured : State.Healthy, LIVES - life, LIVES - life)
  }

  setToFall({ life }: Hero, isAnimated = true): void {
    this.updateHpProgress(DOWNED_HP, isAnimated)
    this.show(State.Down, State.Down, LIVES - life)
  }

  setToDie(): void {
    this.show(State.Out, State.Out, LIVES)
  }

  @Click()
  onTap(): void {
    sendGymNote('SHOW_TAG_FIVE_ELEMENT', this.index)
  }

  private updateHpProgress(percent: number, isAnimated: boolean): void {
    if (isAnimated && this.hpProgress.value > percent) showAndPlay(this.hurtAnim)
    this.hpProgress.value = percent
    this.hpProgress.visible = percent !== 100
  }

  private show(state: State, style: number, livesLost: number): void {
    selectPage(this, 'state', state)
    selectPageIfThere(this, 'hpNum', livesLost)
    selectPageIfThere(this, 'ctrlStyleColor', style)
    this.fiveComp.setExploBg(style)
    if (state === State.Injured || state === State.Down) this.getTransitionAt(0)?.play()
  }
}
