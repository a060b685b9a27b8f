/*
 * Shows one human in the row. The role's data sets what stays the same through the battle, and
 * each shown hero then passes his current attributes to three helpers: the badge for the element,
 * HealthLook for bar and falls, and RescueMark for rescues. Likes go their own way, through a
 * loader whose component can change and a count that is created when first needed.
 */
import { BATTLE_UI, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { secondsUntil } from '#battle/hud/pieces/time'
import type { BattleLikeCom } from '#battle/hud/talk/likes/BattleLikeCom'
import type { BattleLikeCountCom } from '#battle/hud/talk/likes/BattleLikeCountCom'
import { BattleBaseHeroIComp } from '#battle/hud/talk/portraits/BattleBaseHeroIComp'
import { HealthLook, HumanState } from '#battle/hud/talk/portraits/HealthLook'
import type { HumanHeroFiveComp } from '#battle/hud/talk/portraits/HumanHeroFiveComp'
import { RescueMark } from '#battle/hud/talk/portraits/RescueMark'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { isMe } from '#common/users'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { selectPage } from '#widgets/selectPage'

/** A human's portrait: also his health, his element, likes, and a rescue between him and the viewed player. */
export class BattleHumanHeroComp extends BattleBaseHeroIComp {
  private likeLoader!: FuiLoader
  private badge!: HumanHeroFiveComp
  private health!: HealthLook
  /**
   * Null until setData, since it needs the name line, which the portrait gets only after its
   * construction.
   */
  private rescue: RescueMark | null = null
  private likeCountCom: BattleLikeCountCom | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.likeLoader = this.getChild('likeLoader')
    this.badge = this.getChild('fiveComp')
    this.health = new HealthLook(this)
  }

  /** Looked up each time, because each page of "like" may show another one, or none. */
  get like(): BattleLikeCom | null {
    return this.likeLoader.component as BattleLikeCom | null
  }

  /** The viewer may still mark an element for him. */
  get fiveSelectFlag(): boolean {
    // A hidden badge counts as not markable, so the menu then offers no elements.
    return this.badge.visible && this.badge.fiveSelectFlag
  }

  override setData(role: BattleRoleInfo): void {
    super.setData(role)
    const model = CombatApi.battleProxy
    this.rescue = new RescueMark(this.getController('saveType'), this.nameLine)
    selectPage(this, 'isMe', isMe(role.userID))
    // A player without teammates can't be rescued, so the bar with the falls is hidden.
    this.getChild('__hpBar').visible = model.getRolesByCamp(role.camp).length > 1
    for (const name of ['otherIndexTxt', 'meIndexTxt']) this.getChild(name).text = role.index
    // The noble rank of the player at this device decides, not that of the human in the portrait.
    selectPage(this, 'like', NoblePrivilegeConfig.inst.canShowLike(model.getMyRoleInfo()?.noble) ? 2 : 1)
    // Without the battle's row the badge keeps the visibility it has, and marks kept from earlier
    // battles aren't checked.
    if (model.instanceTypeData) {
      this.badge.visible = model.instanceTypeData.showIconFive
      this.badge.initData()
    }
    this.setPaintCom('_0')
  }

  override ecsUpdate(): void {
    super.ecsUpdate()
    this.like?.updateLikeState()
    this.likeCountCom?.ecsUpdate()
  }

  override restUI(): void {
    // Stops flashes that are still running; the state and the bar follow with the next shown hero.
    this.health.reset()
    this.badge.rest()
  }

  setSelectFiveValue(elementName: string): void {
    if (this.badge.visible) this.badge.setSelectFiveValue(elementName)
  }

  showLikeCountData(like: LikePush): void {
    // Only an explicit false hides the count. A missing row or a missing value still shows it.
    if (CombatApi.battleProxy.instanceTypeData?.isShowLikeCount === false) return
    // Created with the first like and used again for later ones. If it can't be created, the next
    // like tries again.
    this.likeCountCom ??= createBattleUi<BattleLikeCountCom>('BattleLikeCountCom')
    if (!this.likeCountCom) return
    this.addChild(this.likeCountCom).y = this.height
    this.likeCountCom.setLikeData(like)
  }

  override dispose(): void {
    // Cancels the timer of the thanks, which would otherwise still change the pages of a portrait
    // that is gone.
    this.rescue?.dispose()
    super.dispose()
  }

  protected override showHero(hero: RoleEntity): void {
    super.showHero(hero)
    const life = hero.attributeComp
    this.badge.OnEcsUpdate(life, this.roleInfo)
    // Death goes first: a hero who has turned ghost and is also dead shows as eliminated.
    if (life.isDie || hasTurnedGhost(hero)) {
      this.health.showOut(life.isDie ? HumanState.Eliminated : HumanState.TurnedGhost)
      // Runs in each update of such a hero, but does nothing once the mark is already on its empty
      // page.
      this.rescue?.clear()
    } else {
      this.health.showLife(life)
      this.rescue?.update(hero)
    }
    // Only death changes the paint. One who has turned ghost keeps '_0', although his state page
    // is another.
    this.setPaintCom(life.isDie ? '_4' : '_0')
  }

  /** A human who has turned ghost in the hunt waits for the end of the round. */
  protected override secondsLeft(hero: RoleEntity): number {
    const model = CombatApi.battleProxy
    if (model.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_HUNTING) return super.secondsLeft(hero)
    // In a hunt the usual countdown is never asked for, so whoever hasn't turned ghost shows 0.
    return hasTurnedGhost(hero) ? secondsUntil(model.huntingRoundFinishTime) : 0
  }
}

function hasTurnedGhost(hero: RoleEntity): boolean {
  return hero.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
}

bindToBattleUi(BattleHumanHeroComp, BATTLE_UI, 'HumanHeroComp')
