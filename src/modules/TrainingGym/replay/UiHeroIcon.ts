/*
 * Shows one hero as a portrait with a direction arrow and plays the animations, effects and sounds
 * for what happens to him. setHero() has to come first, because the other methods use the hero and
 * the portrait that it stores. They read hp, rotation and element from that hero object when they
 * are called, so the battle must have changed it before the icon is told.
 */
import { BundleDefine, FixType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { LIVES } from '#modules/TrainingGym/gameLogic/Hero'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { skinOf } from '#modules/TrainingGym/portraits'
import { loadEffect } from '#modules/TrainingGym/replay/effects'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ShakeMgr } from '#services/scene/ShakeMgr'
import { showAndPlay } from '#widgets/effects'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of a human portrait's "ctrlState". */
enum State {
  /**
   * Pages are selected by number, so the order of the members has to match that of the pages.
   */
  Normal,
  Out,
  Down,
}

/** Pages of the arrow. */
enum Arrow {
  Human,
  Ghost,
  Own,
}

const SHAKE = { amplitude: 8, seconds: 0.1 }

/** A hero on the map. The map sets its position. */
export class UiHeroIcon extends MyFuiComponent {
  declare hero: Hero
  private comLoader!: FuiLoader
  private dirArrow!: FuiComponent
  /** The ghost's portrait has no seat, no state and no rescue mark. */
  private humanPortrait: FuiComponent | null = null
  private elementShow = false
  /** By package item; each is built when it is first used. */
  private readonly animations = new Map<string, FuiComponent>()
  /** By name, so that no effect is shown twice at the same time. */
  private readonly effectMap = new Map<string, FuiObject>()

  setHero(hero: Hero, isOwn: boolean): void {
    this.hero = hero
    selectPage(this, 'ctrlType', !hero.isHuman)
    const portrait = this.comLoader.component!
    this.humanPortrait = hero.isHuman ? portrait : null
    selectPage(portrait, 'ctrlSelf', isOwn)
    // Ownership goes before the team: the player's own human gets Own, not Human.
    this.dirArrow.getControllerAt(0)!.selectedIndex = isOwn ? Arrow.Own : hero.isHuman ? Arrow.Human : Arrow.Ghost
    showPicture(portrait.getChild('iconBox'), BundleDefine.SKIN_LARGE_IMG, skinOf(hero.roleId, isOwn)?.smallIcon ?? '').setFixed(FixType.NONE)
    // A hero who has already lost a life starts with his element shown, and a later
    // showFiveElement() does nothing.
    this.elementShow = hero.life < LIVES
    this.showTitle()
    this.showRescue(false)
    if (hero.isOver) this.die()
    else this.showState()
  }

  updateDirArrow(): void {
    this.dirArrow.rotation = this.hero.rotation
  }

  onLoseHp(): void {
    // showState() knows only Down and Normal, so for an eliminated hero it would overwrite the Out
    // page set by die().
    if (this.hero.isOver) return
    // The loader inside the icon is shaken, not the icon, whose position the map sets in each
    // frame.
    ShakeMgr.inst.randomShake(this.comLoader, SHAKE.amplitude, SHAKE.seconds)
    this.animate('HitedAnim')
    this.showState()
    playSound(this.hero.hp === 0 ? SoundEnum.xunliandaodi : SoundEnum.xunlianshouji)
  }

  onHpUp(): void {
    this.animate('HpUpAnim')
    this.showState()
    playSound(SoundEnum.xunlianguanyiliaobao)
  }

  onUseSkill(): void {
    this.animate(this.hero.isHuman ? 'HumanUseSkillAnim' : 'GhostUseSkillAnim')
  }

  die(): void {
    selectPage(this.humanPortrait, 'ctrlState', State.Out)
    this.dirArrow.visible = false
  }

  showFiveElement(): void {
    if (this.elementShow) return
    this.elementShow = true
    this.humanPortrait?.getTransitionAt(0)?.play()
    this.showTitle()
  }

  showRescue(isRescued: boolean): void {
    if (this.humanPortrait) this.humanPortrait.getChild('beRescuing').visible = isRescued
  }

  addEffect(resName: string): void {
    // Positions are relative to the icon, so half its size is the centre. A name that is already
    // shown keeps its running effect.
    if (!this.effectMap.has(resName)) this.effectMap.set(resName, loadEffect(this, resName, this.width / 2, this.height / 2))
  }

  removeEffect(resName: string): void {
    this.effectMap.get(resName)?.dispose()
    this.effectMap.delete(resName)
  }

  addOneShotEffect(resName: string): void {
    // Not entered in effectMap, so the same effect can run several times at once, and
    // removeEffect() doesn't reach it.
    loadEffect(this, resName, this.width / 2, this.height / 2, true)
  }

  private showTitle(): void {
    const { fiveElements, index } = this.hero
    // The seat number is the title until the element is known.
    if (this.humanPortrait) this.humanPortrait.getChild('txtTitle').text = this.elementShow ? StringUtil.fiveElementToTitle(fiveElements) : index
  }

  private showState(): void {
    selectPage(this.humanPortrait, 'ctrlState', this.hero.hp === 0 ? State.Down : State.Normal)
  }

  private animate(item: string): void {
    // A repeated event reuses the component: a second hit plays the same HitedAnim again instead
    // of adding another child.
    const animation = this.animations.get(item) ?? this.addChild(FuiPackage.create<FuiComponent>(UIDefine.TrainingGym, item)!)
    this.animations.set(item, animation)
    animation.setPivot(0.5, 0.5, true)
    animation.setPosition(this.width / 2, this.height / 2)
    showAndPlay(animation)
  }
}
