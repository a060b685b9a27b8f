/*
 * Draws the running battle on a map and plays what happens in it. Once the record is loaded,
 * init() builds the views and then reports MAP_LOADED. From then on there are two paths: onFrame()
 * reads positions and coffer states straight from the battle's objects, while the notifications
 * handled by the $ fields trigger animations, effects and changes of the drawing order. At the end
 * the map sends SHOW_TRAINING_END, after the exit animation if there is one.
 */
import type { Id } from '#battle/define/snapshot'
import { BundleDefine, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { centred } from '#framework/ui/centred'
import { GymView } from '#modules/TrainingGym/GymView'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { GymNotes } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { loadEffect } from '#modules/TrainingGym/replay/effects'
import type { UiCofferBox } from '#modules/TrainingGym/replay/UiCofferBox'
import type { UiHeroIcon } from '#modules/TrainingGym/replay/UiHeroIcon'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import { MapConfig } from '#tables/readers/MapConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { TOP_LEFT } from '#widgets/pictures/showPicture'

const LOST = 2
const METAL = 1
const LABEL_OFFSET = { x: -9, y: -10 }

const create = <T extends FuiComponent>(item: string) => centred(FuiPackage.create<T>(UIDefine.TrainingGym, item)!)

/** The map with heroes, coffers and effects. Notifications about objects that aren't on it are ignored. */
export class UiGymMap extends GymView {
  private mapLayer!: FuiComponent
  private heroLayer!: FuiComponent
  private cofferLayer!: FuiComponent
  private effectLayer!: FuiComponent
  private uiLayer!: FuiComponent
  private readonly gym = TrainingControler.inst
  /** By hero uid, by colour, and by effect uid. */
  private readonly heroIconMap = new Map<string, UiHeroIcon>()
  private readonly coffers = new Map<number, UiCofferBox>()
  private readonly effectMap = new Map<string, FuiObject>()
  /** The size of the battle's map, in its own units. */
  private extent = { width: 1, height: 1 }

  $TRAINING_RECORD_LOADED = this.init
  $HUMAN_HP_UPDATE = this.humanHpUpdate
  $HUMAN_OUT = this.humanOut
  $FIVE_ELEMENT_EXPLO = this.fiveElementExplo
  $TRAINING_RESCUE_START = this.rescueStart
  $TRAINING_RESCUE_END = this.rescueEnd
  $HERO_USE_SKILL = this.heroUseSkill
  $OPEN_COFFER_START = this.openCofferStart
  $OPEN_COFFER_FINISH = this.openCofferFnish
  $OPEN_COFFER_CANCEL = this.openCofferCancel
  $ADD_EFFECT = this.addEffect
  $UPDATE_EFFECT = this.updateEffect
  $REMOVE_EFFECT = this.removeEffect
  $ADD_ONE_SHOT_EFFECT = this.addOneShotEffect
  $ADD_STATUS_EFFECT = this.addStatusEffect
  $REMOVE_STATUS_EFFECT = this.removeStatusEffect
  $TRAINING_PLAY_END = this.onTrainingPlayEnd

  init(): void {
    const row = MapConfig.inst.getTypeData(this.gym.mapId)
    // The initial extent of 1 × 1 stays if the table has no size, so that place() still has a
    // divisor.
    this.extent = row?.mapSizeData?.base ?? this.extent
    for (const coffer of this.gym.cofferBoxList) {
      const view = this.cofferLayer.addChild(create<UiCofferBox>(`CofferBox${coffer.color}`))
      view.setData(coffer)
      // After setData(), because placeOnMap() reads the coffer: one that is already being opened
      // shows its progress at once.
      view.placeOnMap(this.uiLayer)
      this.coffers.set(coffer.color, view)
    }
    // Other heroes get no icon, so iconOf() finds nothing for them and their notifications have no
    // effect here.
    for (const hero of this.gym.heroList.filter(({ isUserControl }) => isUserControl)) {
      const icon = this.heroLayer.addChild(create<UiHeroIcon>('HeroIcon'))
      icon.setHero(hero, this.gym.isMine(hero.heroUid))
      this.place(icon, hero.pos)
      this.heroIconMap.set(hero.heroUid, icon)
    }
    this.sortHeroIcon()
    // The replay starts even if the picture can't be loaded.
    const onLoaded = () => sendGymNote('MAP_LOADED')
    const picture = ImageLoaderCom.createLite(this.mapLayer)
    picture.setAlign(TOP_LEFT)
    picture.loadBundle(BundleDefine.MAP, row?.mapInGym ?? '', onLoaded, onLoaded)
  }

  override onFrame(): void {
    for (const icon of this.heroIconMap.values()) {
      // The icon of an eliminated hero stays where init() or humanOut() has put it.
      if (icon.hero.isOver) continue
      this.place(icon, icon.hero.pos)
      icon.updateDirArrow()
    }
    for (const view of this.coffers.values()) {
      this.place(view, view.cofferBox.pos)
      // placeOnMap() has moved the label out of the coffer into the layer above, so it doesn't
      // follow by itself. The coffer must be placed first, because the label's position is derived
      // from it.
      view.progress.setPosition(view.x + LABEL_OFFSET.x, view.y + LABEL_OFFSET.y)
      view.refresh()
    }
  }

  // --- heroes

  humanHpUpdate({ hero, oldHp, newHp }: GymNotes['HUMAN_HP_UPDATE']): void {
    if (newHp < oldHp) this.iconOf(hero.heroUid)?.onLoseHp()
    else if (newHp > oldHp) this.iconOf(hero.heroUid)?.onHpUp()
    // Reaching 0 hp or getting up again moves a hero to another layer.
    this.sortHeroIcon()
  }

  humanOut(hero: Hero): void {
    const icon = this.iconOf(hero.heroUid)
    // Placed now, because icons of eliminated heroes aren't updated any more, and after fast-forwarding the icon can be far behind.
    if (icon) this.place(icon, hero.pos)
    icon?.die()
    this.sortHeroIcon()
  }

  fiveElementExplo({ heroUid }: Hero): void {
    this.iconOf(heroUid)?.showFiveElement()
  }

  rescueStart(heroUid: Id): void {
    this.iconOf(heroUid)?.showRescue(true)
  }

  rescueEnd(heroUid: Id): void {
    this.iconOf(heroUid)?.showRescue(false)
  }

  heroUseSkill(heroUid: Id): void {
    this.iconOf(heroUid)?.onUseSkill()
  }

  /** From the bottom: eliminated heroes, other downed heroes, the other heroes, the player's own. */
  private sortHeroIcon(): void {
    const layerOf = ({ hero }: UiHeroIcon) => {
      // Being eliminated is checked before ownership: the player's own hero stays on top at 0 hp,
      // but goes to the bottom once he is out.
      if (hero.isOver) return 0
      if (this.gym.isMine(hero.heroUid)) return 3
      return hero.hp === 0 ? 1 : 2
    }
    // A copy is sorted, because the loop below changes the order of the children themselves. Icons
    // of the same layer keep their order, so they don't swap places at each update.
    const icons = [...(this.heroLayer.children as UiHeroIcon[])].sort((a, b) => layerOf(a) - layerOf(b))
    for (const [index, icon] of icons.entries()) this.heroLayer.setChildIndex(icon, index)
  }

  // --- coffers

  openCofferStart({ color, heroUid }: GymNotes['OPEN_COFFER_START']): void {
    const view = this.coffers.get(color)
    view?.onStartOpen()
    // The warning is for a coffer whose colour differs from the element of the hero who opens it.
    // A hero that can't be found counts as different too.
    if (this.gym.isGhostTraining && this.gym.hero(heroUid)?.fiveElements !== color) view?.showWarning()
  }

  openCofferFnish(color: number): void {
    this.coffers.get(color)?.onEndOpen()
  }

  openCofferCancel(color: number): void {
    this.coffers.get(color)?.onEndOpen()
  }

  // --- effects

  addEffect({ effectUid, pos, resName }: GymNotes['ADD_EFFECT']): void {
    if (!pos) return
    // An effect added again under the same uid replaces the old one, which would otherwise stay on
    // the layer with no entry left to remove it by.
    this.removeEffect({ effectUid })
    this.effectMap.set(String(effectUid), loadEffect(this.effectLayer, resName, 0, 0))
    // The effect is created at 0, 0; this call converts the battle position and moves it there.
    this.updateEffect({ effectUid, pos })
  }

  updateEffect({ effectUid, pos }: GymNotes['UPDATE_EFFECT']): void {
    const effect = this.effectMap.get(String(effectUid))
    if (effect && pos) this.place(effect, pos)
  }

  removeEffect({ effectUid }: GymNotes['REMOVE_EFFECT']): void {
    this.effectMap.get(String(effectUid))?.dispose()
    this.effectMap.delete(String(effectUid))
  }

  addOneShotEffect({ targetUid, resName }: GymNotes['ADD_ONE_SHOT_EFFECT']): void {
    this.iconOf(targetUid)?.addOneShotEffect(resName)
  }

  addStatusEffect({ heroUid, resName }: GymNotes['ADD_STATUS_EFFECT']): void {
    this.iconOf(heroUid)?.addEffect(resName)
  }

  removeStatusEffect({ heroUid, resName }: GymNotes['REMOVE_STATUS_EFFECT']): void {
    this.iconOf(heroUid)?.removeEffect(resName)
  }

  // --- the end

  /** Unless the humans have lost, their exit lights up first, at the coffer that was completed last. */
  onTrainingPlayEnd({ teamResult }: GymNotes['TRAINING_PLAY_END']): void {
    // Only an explicit loss skips the exit; a missing teamResult is treated like the other
    // results.
    if (teamResult?.[RoleType.HUMAN] === LOST) {
      sendGymNote('SHOW_TRAINING_END')
      return
    }
    const [last] = [...this.coffers.values()].sort((a, b) => b.cofferBox.openIndex - a.cofferBox.openIndex)
    // With open indices 2, 0, 3, 1 and 0 the coffer with 3 is taken. If the highest is 0, none was
    // completed, and the metal coffer serves instead.
    const coffer = last?.cofferBox.openIndex ? last : this.coffers.get(METAL)
    const animation = this.uiLayer.addChild(create('HumanWinAnim'))
    animation.setPosition(coffer?.x ?? 0, coffer?.y ?? 0)
    animation.getTransitionAt(0)?.play(() => sendGymNote('SHOW_TRAINING_END'))
    playSound(SoundEnum.xunlianguanendxuanguan)
  }

  private iconOf(heroUid: Id | undefined): UiHeroIcon | undefined {
    // The map's keys are strings, so the uid is converted before the lookup.
    return this.heroIconMap.get(String(heroUid))
  }

  private place(object: FuiObject, { x, y }: Vec2): void {
    // Scales battle units to the size of this component: with an extent 2000 wide and a component
    // 500 wide, x = 800 becomes 800 / 2000 * 500 = 200.
    object.setPosition((x / this.extent.width) * this.width, (y / this.extent.height) * this.height)
  }
}
