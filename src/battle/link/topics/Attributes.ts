import { setPartitions } from '#battle/comps/ParclosesComp'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { checkIsMyControlHero, isViewedUser, logAction } from '#battle/context/player'
import { MoveState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { AttribsPush } from '#battle/define/pushes'
import type { UserUpdate } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { face, notify, roleSkinOf } from '#battle/link/common'
import { noteExposedElement, setKnowFiveByFall } from '#battle/link/elementKnowledge'
import { Topic } from '#battle/link/Topic'
import { battleTimeOfFrame } from '#common/BattleTime'
import { LogId, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'

type NumberField = Exclude<keyof AttribsPush, 'heroUid' | 'parcloses'>
type Setter = (hero: RoleEntity, value: number) => void

/** Changes of heroes' values and of players' records. */
export class Attributes extends Topic {
  /** In the order in which the values are applied: `setHp` reads some of those before `hp`. */
  private readonly setters = Object.entries({
    dir: (hero, dir) => this.setDir(hero, dir),
    duWuFrame: ({ attributeComp }, frames) => {
      attributeComp.duWuTime = battleTimeOfFrame(frames)
      attributeComp.duWuClientTime = 0
    },
    runningState: ({ roleMoveComp }, state) => {
      roleMoveComp.isRunning ||= state === 1
    },
    runState: (hero, state) => this.setRunning(hero, state === 1),
    centerScope: (hero, range) => hero.pointViewComp?.setPointScope(range),
    fanScope: (hero, range) => hero.fanViewComp?.setFanScope(range),
    itemScope: attribute('itemScope'),
    boxScope: attribute('boxScope'),
    maxHp: attribute('maxHp'),
    oxygen: attribute('oxygen'),
    maxOxygen: attribute('maxOxygen'),
    moveSpeed: speed('moveSpeed'),
    runSpeed: speed('runSpeed'),
    beRescueCount: attribute('beRescueCount'),
    hp: (hero, hp) => this.setHp(hero, hp),
    dangerWarning: ({ attributeComp, collisionComp }, distance) => {
      attributeComp.dangerWarning = distance
      collisionComp.updateCollision(CombatDefine.COLLISION_USER_DANGER_WARNING, 0, 0, distance ** 2)
    },
    power: attribute('power'),
    maxPower: attribute('maxPower'),
    soul: attribute('soulNum'),
    maxSoul: attribute('soulMax'),
  } satisfies Record<NumberField, Setter>) as [NumberField, Setter][]

  $BATTLE_ATTRIBS_UPDATE(body: AttribsPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    if (body.parcloses) setPartitions(hero, body.parcloses)
    for (const [field, set] of this.setters) {
      const value = body[field] ?? undefined
      if (value === undefined) continue
      if (!Number.isFinite(Number(value))) throw new TypeError(`${field} of hero ${hero.key} is no number: ${JSON.stringify(value)}`)
      set(hero, Number(value))
    }
    notify(CombatDefine.BATTLE_ATTRIBS_UPDATE, { entity: hero })
  }

  $BATTLE_USER_ATTRIB_UPDATE(body: UserUpdate): void {
    this.model.userDataUpdate(body)
    const role = this.model.getRoleInfo(body.userID)
    // When a player changes sides, this push names his new hero before that one is created.
    const attributes = this.entity(role?.heroUid)?.attributeComp
    if (role && attributes) attributes.FiveElements = role.fiveElemId
  }

  /** Shows the change as a number over the hero, in battles that have such numbers. */
  showHpChangeUI(hero: RoleEntity, change: number): void {
    if (this.model.instanceTypeData?.showHpChangeUI) roleSkinOf(hero)?.showHpChange(change)
  }

  /** Ignored while the player aims, because the client turns the hero then. */
  private setDir(hero: RoleEntity, dir: number): void {
    if (hero.displayComp.localAngleFst) return
    const move = this.link.sync.getStateCache(hero.key)
    if (move && !hero.statusComp.hasClientRuleType(StatusDefine.STATUS_NO_ANGLE)) move.rad = dir
    face(hero, dir)
  }

  private setRunning(hero: RoleEntity, isRunning: boolean): void {
    const mover = hero.roleMoveComp
    mover.isRunning = isRunning
    // The server answers no moves of a hero that the client moves, so the new pace is applied here.
    if (mover.clientMove && mover.userHandle) mover.moveStraight()
    const move = this.link.sync.getStateCache(hero.key)
    if (move?.moveState) move.moveState = isRunning ? MoveState.Running : MoveState.Moving
  }

  private setHp(hero: RoleEntity, hp: number): void {
    const before = hero.attributeComp.hp
    hero.attributeComp.hp = hp
    if (hp > before) this.heal(hero, hp - before)
    if (hp <= 0 && hp !== before) this.knockDown(hero)
    this.creator.changePlayerLayer()
  }

  private heal(hero: RoleEntity, gain: number): void {
    const key = EcsDefine.item_use + hero.key + CombatDefine.EFFECT_ADD_HP
    this.showHpChangeUI(hero, gain)
    if (hero.attributeComp.hp !== hero.attributeComp.maxHp && !this.entity(key)) this.creator.createEffect(CombatDefine.EFFECT_ADD_HP, { source: hero, key })
  }

  private knockDown(hero: RoleEntity): void {
    // A summoned double isn't a player, so there is no opening to end and no element to reveal.
    const isReal = !hero.attributeComp.onwerHeroUid
    if (isReal && hero.subType === EntitySubType.Hum) this.link.ending.announceDown(hero)
    if (isReal) this.link.boxes.removeOpenBoxUserID(hero.ownerBattleUserId)
    if (checkIsMyControlHero(hero.key) && this.model.showAudienceOnHurt) {
      logAction(LogId.Log_1004)
      notify(CombatDefine.EVT_I_HURT_ON_FLOOR)
    } else notify(CombatDefine.EVT_SOMEONE_HURT_ON_FLOOR, hero)
    hero.viewVisibleComp.ignoreLostView = true
    hero.positionComp.needFoot = false
    if (isReal) this.exposeElement(hero)
    showWhetherDown(hero, true)
    if (!hero.attributeComp.isDie) CombatApi.hud(EcsDefine.HUD_GHOST_CONTROL_UI)?.updateReamain()
  }

  private exposeElement(hero: RoleEntity): void {
    const { FiveElements: element, beRescueCount, roleTypeData } = hero.attributeComp
    if (!element) return
    if (roleTypeData.type === RoleType.HUMAN) {
      setKnowFiveByFall(hero, element)
      if (beRescueCount === 0) this.effectOn(hero, CombatDefine.FIVE_COLOR_BARE_EFFECT_IDS[element])
    }
    noteExposedElement(hero)
    if (!isViewedUser(hero.ownerBattleUserId)) return
    CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
    const mover = CombatApi.controlEntity?.roleMoveComp
    if (mover) mover.isRunning = false
  }
}

function attribute(name: 'itemScope' | 'boxScope' | 'maxHp' | 'oxygen' | 'maxOxygen' | 'beRescueCount' | 'power' | 'maxPower' | 'soulNum' | 'soulMax'): Setter {
  return ({ attributeComp }, value) => {
    attributeComp[name] = value
  }
}

function speed(name: 'moveSpeed' | 'runSpeed'): Setter {
  return ({ roleMoveComp }, value) => {
    roleMoveComp[name] = value
  }
}
