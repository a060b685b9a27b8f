import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { GuideComp } from '#battle/comps/GuideComp'
import { StatusComp } from '#battle/comps/StatusComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { Id, Pos } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { cofferOfColor, entitiesOf, heroesOf, heroOf, playerOf, setHidden, setPresent } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { angleOfRadian, REFUSED } from '#battle/link/common'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import type { GuideDirector } from '#battle/world/Creator'
import { CallBackVo } from '#common/CallBackVo'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { MathUtil } from '#common/MathUtil'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { listOf } from '#tables/listOf'

type Step = DirectorStep | null | undefined

const ON = 1
/** `type` of `setForbitDesc` for items. Any other value is about moving. */
const ABOUT_ITEMS = 1

/**
 * The operations that steps of tutorials and trials call by name. Each gets the step's parameters. If the step's role doesn't exist, nothing happens.
 */
export class BattleGuideMgr implements GuideDirector {
  static readonly instance = new BattleGuideMgr()

  /** Whether the joystick was moved in any battle of this run, also in one without a director. */
  get joyStickMoved(): boolean {
    return GlobalDefine.joyStickMoved
  }

  set joyStickMoved(isMoved: boolean) {
    GlobalDefine.joyStickMoved = isMoved
  }

  // --- the tasks of the player's hero

  setGuidePointDistance(step: Step): void {
    const guide = guideFor(step)
    if (guide) guide.guidePointDiatance = { posX: 0, posY: 0, distance: 0, ...step }
  }

  setMoveToArea(step: Step): void {
    const guide = guideFor(step)
    if (guide) guide.guideArea = { posX: 0, posY: 0, width: 0, height: 0, ...step }
  }

  removeMoveToArea(step: Step): void {
    const guide = guideFor(step)
    if (guide) guide.guideArea = null
  }

  setForbitDesc(step: Step): void {
    const guide = heroOf(step?.guideUid)?.guideComp
    if (step && guide) guide[step.type === ABOUT_ITEMS ? 'forbitUseItemDesc' : 'forbitMoveDesc'] = step.desc === 'remove' ? '' : (step.desc ?? '')
  }

  setTrapData(step: Step): void {
    const guide = heroOf(step?.guideId)?.guideComp
    if (guide) guide.trapData = step?.data ?? null
  }

  // --- visibility

  guideHideAllPlayer(): void {
    hidePlayers(({ userID }) => !isMe(userID))
  }

  guideHidePlayer(step: Step): void {
    hidePlayers(({ guideUid }) => listOf(step?.list).includes(guideUid))
  }

  /** Shows the players in the list, up to the first one that doesn't exist. */
  showPlayer(step: Step): void {
    for (const guideUid of listOf(step?.list)) {
      if (!playerOf(guideUid)) return
      setHidden(heroOf(guideUid), false)
    }
  }

  showAllGhost(): void {
    for (const ghost of CombatApi.creator.getEntitysBysubType(EntitySubType.Ghost)) setHidden(ghost, false)
  }

  showEntity(step: Step): void {
    if (step) for (const entity of entitiesOf(step, step.guideUid)) setHidden(entity, 'hide' in step)
  }

  guideDoCollision(step: Step): void {
    if (step) for (const entity of entitiesOf(step, step.guideId)) setPresent(entity, !('disenable' in step))
  }

  // --- statuses and life

  doStatusToServer(step: Step): void {
    const hero = heroOf(step?.guideId)
    if (hero && step?.statusId) requestStatus(hero, step.statusId, step.add === ON)
  }

  addStatusToPlayers(step: Step): void {
    if (step?.statusId) for (const hero of heroesOf(step.list)) requestStatus(hero, step.statusId, true)
  }

  /** Adds a status on this client only, unless the hero has it already. */
  guideStatus(step: Step): void {
    const statuses = heroOf(step?.guideId)?.statusComp
    if (!statuses || !step?.statusId) return
    if (step.status_type !== ON) statuses.removeStatus(step.statusId)
    else if (!statuses.hasStatus(step.statusId)) statuses.addStatus(step.statusId)
    else if (statuses.getBuff(step.statusId)?.isApplied) statuses.updateStatus(step.statusId).step = StatusComp.APPLY
  }

  /** Shown at once, and undone if the server refuses. */
  guideSetHp(step: Step): void {
    const hero = heroOf(step?.guideUid)
    if (!hero || step?.hp === undefined || hero.attributeComp.hp === step.hp) return
    const { attributeComp: attributes, ownerBattleUserId: userId } = hero
    const before = attributes.hp
    attributes.hp = step.hp
    const answered = CombatApi.scope.guard(({ code }: Reply) => {
      if (code === REFUSED) attributes.hp = before
    })
    CMD.instance.guideHandle('setHpByGuide', userId, { hp: step.hp }, new CallBackVo(answered))
  }

  guideKillPlayer(step: Step): void {
    const player = playerOf(step?.guideUid)
    const attributes = heroOf(step?.guideUid)?.attributeComp
    if (attributes) {
      attributes.beRescueCount = CombatDefine.MAX_RESUE_COUNT
      attributes.hp = 0
    }
    if (player) CombatApi.link.ending.doBattleUserGameOver({ userID: player.userID })
  }

  // --- skills and controls

  /** Forbids skills, or allows them again, whatever has forbidden them. */
  setForbidSkill(step: Step): void {
    for (const skillId of listOf(step?.list)) {
      const reasons = skillOf(step?.guideId, skillId)?.isForbided
      if (step?.add === ON) reasons?.flag(CombatDefine.SKILL_FORBID_BY_GUIDE)
      else reasons?.reset()
    }
  }

  setCastData(step: Step): void {
    const skill = skillOf(step?.guideUid, step?.skillId)
    if (skill) skill.castDataByTable = step?.param ?? null
  }

  removeCastData(step: Step): void {
    this.setCastData({ ...step, param: undefined })
  }

  resetSkillCd(step: Step): void {
    const skill = skillOf(step?.guideId, step?.skillId)
    if (skill?.isCd) skill.endTime = 0
  }

  castSkill(step: Step): void {
    if (step?.skillId) CombatApi.link.skills.cast({ ...step, skillId: step.skillId })
  }

  /** Attacks in the direction that the named hero faces. Only works in a battle without a server. */
  atack(step: Step): void {
    const hero = heroOf(step?.guideUid)
    if (!hero) return
    const radian = MathUtil.deg2Rad((-hero.displayComp.lerpAngle - 90) % 360)
    CombatApi.controlEntity?.guideClientBattleComp?.addRequestData(BattleServerRoute.cast, { skillId: step?.skillId, radian })
  }

  setForbidAction(step: Step): void {
    const player = playerOf(step?.guideId)
    if (player) player.guideForbidAction = step?.remove === ON ? null : listOf(step?.list).map(Number)
  }

  // --- places

  guideMoveToPoint(step: Step): void {
    const hero = heroOf(step?.guideUid)
    if (!hero || !step || (hero.attributeComp.hp <= 0 && 'floor' in step)) return
    if ('reconnectPos' in step) hero.positionComp.reconnectPos = false
    hero.roleMoveComp.guideMoveToTarget(pointOf(step), 'guideHide' in step, step.speed, step.moveState, CombatApi.battleProxy.battleType)
  }

  guideFlashPoint(step: Step): void {
    const hero = heroOf(step?.guideUid)
    if (!hero || !step) return
    const pos = pointOf(step)
    if ('collision' in step) setPresent(hero, true)
    hero.roleMoveComp.stopMove()
    CMD.instance.guideHandle('setHeroPosByGuide', hero.ownerBattleUserId, { pos })
    CombatApi.sync.flashPosLocal(hero.key, pos)
    hero.positionComp.renderPosImmediately = true
  }

  guideSetRotation(step: Step): void {
    const hero = heroOf(step?.guideUid)
    if (!hero) return
    const radian = MathUtil.deg2Rad(((step?.angle ?? 0) - 90) % 360)
    hero.displayComp.mustAngle = angleOfRadian(radian)
    CombatApi.link.moves.updateDir(radian, hero.key)
  }

  /** Puts a bot in front of a coffer and starts the script that opens it. */
  flashCoffer(step: Step): void {
    const [point] = listOf(step?.coffer)
    if (!point || !step) return
    const guide = CombatApi.controlEntity?.guideComp
    if (guide) guide.cofferData = point
    this.guideFlashPoint({ guideUid: step.guideId, posX: point.hxpos, posY: point.hypos })
    const bot = heroOf(step.guideId)
    const coffer = cofferOfColor(point.color)
    if (bot && coffer) bot.scriptComp.addScript(step.script, { userID: bot.ownerBattleUserId, boxId: coffer.key })
  }

  // --- sounds, scripts and HUD

  setInfloorSound(step: Step): void {
    for (const { soundComp } of heroesOf(step?.list)) soundComp.playInFloor = false
  }

  removeInfloorSound(step: Step): void {
    for (const { soundComp } of heroesOf(step?.list)) soundComp.playInFloor = true
  }

  setOutSoundNoPlay(step: Step): void {
    for (const { soundComp } of heroesOf(step?.list)) soundComp.playOutSound = false
  }

  /** Adds a script to the role. It gets the whole step as its record. */
  doScript(step: Step): void {
    const scripts = heroOf(step?.guideId)?.scriptComp
    if (!scripts || !step?.script) return
    if (step.type !== ON) scripts.removeScript(step.script.name)
    else if (!scripts.hasScript(step.script.name)) scripts.addScript(step.script, step)
  }

  setMapHideOffOrOn(step: Step): void {
    if (step) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.setMapHideOffOrOn(step)
  }

  openBox(): void {
    CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.debugOpenBox()
  }

  // --- questions

  getHp(step: Step): number {
    return heroOf(step?.guideUid)?.attributeComp.hp ?? 0
  }

  getHumHp(step: Step): number {
    return entitiesOf({ subType: EntitySubType.Hum }, step?.guideId)[0]?.attributeComp?.hp ?? 0
  }

  /** Also returns true if the role doesn't exist. */
  isFullHp(step: Step): boolean {
    const attributes = heroOf(step?.guideId)?.attributeComp
    return attributes?.hp === attributes?.maxHp
  }

  getCofferOpenNum(step: Step): number {
    return cofferOfColor(step?.color)?.boxComp?.openCount ?? 0
  }

  /** Whether the hero has a status that changes its visibility. */
  checkPlayerVisible(step: Step): boolean {
    return heroOf(step?.guideId)?.statusComp.isVisible ?? false
  }

  checkPlayerPos(step: Step): boolean {
    const position = heroOf(step?.guideId)?.positionComp
    return !!position && position.sceneX === step?.x && position.sceneY === step.y
  }

  /** Whether such an entity exists. Also returns true if the step names no kind of entity. */
  guideCheckEnityExit(step: Step): boolean {
    return !step || (step.type === undefined && step.subType === undefined) || entitiesOf(step, step.id).length > 0
  }

  /** Whether the task about an entity is completed: a human isn't down any more, a coffer has been opened, or another thing was removed. */
  checkGuideData(step: Step): boolean {
    if (step?.type === undefined) return false
    if (step.subType === EntitySubType.Hum) return this.getHumHp({ guideId: step.guideUid }) > 0
    if (step.type === EntityType.CofferBox) return this.getCofferOpenNum({ color: Number(step.guideUid) }) > 0
    return entitiesOf(step, step.guideUid).length === 0
  }
}

/** The tasks of the player's hero. Returns undefined if the role that the step names has no hero. */
function guideFor(step: Step): GuideComp | undefined {
  return !step || (playerOf(step.guideUid) && !heroOf(step.guideUid)) ? undefined : CombatApi.controlEntity?.guideComp
}

function skillOf(guideUid: Id | undefined, skillId: Id | undefined): BattleSkillInfo | undefined {
  return heroOf(guideUid)?.skillComp.getSkillInfo(Number(skillId))
}

function pointOf({ posX = 0, posY = 0 }: DirectorStep): Pos {
  return { x: posX, y: posY }
}

function hidePlayers(which: (player: BattleRoleInfo) => boolean): void {
  for (const { heroUid } of CombatApi.battleProxy.roles.filter(which)) setHidden(CombatApi.creator.getEntity(heroUid), true)
}

function requestStatus(hero: RoleEntity, statusId: number, isWanted: boolean): void {
  if (hero.statusComp.hasStatus(statusId) === isWanted) return
  CMD.instance.guideHandle(isWanted ? 'applyStatusByGuide' : 'clearStatusByGuide', hero.ownerBattleUserId, { statusId })
}
