/** Small steps that the handlers of many pushes share. */
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { EcsDefine } from '#battle/define/EcsDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { BattleTime } from '#common/BattleTime'
import type { LogId } from '#common/define/Enums'
import { LogType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { CMD } from '#net/CMD'
import type { Vec2 } from '#platform/util/geometry'
import type { ScriptRef } from '#tables/ScriptRef'

/** The `code` of a reply or push that refuses. */
export const REFUSED = 1
/** The `damageType` that scripts get for an attack that has hurt no hero. */
export const MISS = -1
/** The `serverType` of a status that the server has given. */
export const BY_SERVER = 1

/** ms; what ends sooner than this is not worth a bar or a countdown. */
export const ALMOST_OVER = 100

/** The quarter turn between a direction and a display angle, as the server rounds it. */
const QUARTER_TURN = 1.57

// --- whose it is

export function myUserId(): string {
  return String(GlobalValue.userInfo.userID)
}

/** The player whose view the screen shows: the own one, or the one who is watched. */
export function isViewedUser(userId: Id | undefined): boolean {
  return String(userId) === CombatApi.viewEntity?.ownerBattleUserId
}

// --- times and places

export function battleNow(): number {
  return BattleTime.inst.passedTime
}

export function battleTimeOfFrame(frameId: number): number {
  return frameId * BattleTime.inst.frameTime
}

/** A copy of a place from a push. A garbled one throws here, before it can stay in a component. */
export function placeOf(pos: Vec2): Vec2 {
  if (!Number.isFinite(pos?.x) || !Number.isFinite(pos.y)) throw new TypeError(`not a place: ${JSON.stringify(pos)}`)
  return { x: pos.x, y: pos.y }
}

/** Moves an effect or an element, which stands off the server's place by what its row says, as when it was made. */
export function moveTo({ positionComp, effectComp }: CoreEntity, pos: Vec2): void {
  const { x, y } = placeOf(pos)
  const { offsetX = 0, offsetY = 0 } = effectComp?.typeData.param ?? {}
  positionComp?.moveTo(x + offsetX, y - offsetY)
}

export function angleOfRadian(radian: number): number {
  return -CombatMath.rad2Deg(radian + QUARTER_TURN)
}

/** Turns a hero at once: to the direction when there is one, else toward the target. */
export function face(hero: RoleEntity, radian: number | null | undefined, target?: CoreEntity): void {
  if (typeof radian === 'number') hero.displayComp.mustAngle = angleOfRadian(radian)
  else if (target?.positionComp) hero.displayComp.mustAngle = CombatMath.getNewAng(target.positionComp, hero.positionComp)
  else return
  // A stop in the same frame is applied later and would turn the hero back, so its heading is changed as well.
  const move = CombatApi.sync.getStateCache(hero.key)
  if (move?.stopFlag) move.rad = undefined
}

export function roleSkinOf(hero: RoleEntity | undefined): RoleAniSkin | undefined {
  const skin = hero?.displayComp.content
  return skin instanceof RoleAniSkin ? skin : undefined
}

// --- telling others

export const notify: typeof CombatApi.facade.sendNotification = CombatApi.facade.sendNotification.bind(CombatApi.facade)

/** Puts a widget of which a battle has only one over an entity; the first call makes it from its item. */
export function showInScene(key: 'HUD_BOX_OPEN_BAR' | 'HUD_ROLE_TALK_UI', item: string, over: CoreEntity, data: object): void {
  const { creator } = CombatApi
  const place = over.displayComp?.content
  const widget = CombatApi.hud(key) ?? createBattleUi<BaseBattleUI>(item)
  if (!widget) return
  const { uiComp } = creator.getEntity(key) ?? creator.createUIEntity(widget, key)
  if (place) widget.setPosition(place.x, place.y)
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: widget, layer: SceneDefine.PLAYER_MYSELF_LAYER })
  if (!uiComp) return
  uiComp.data = data
  uiComp.setVisilbe(true)
}

/** Starts a row's scripts on an entity, in their order. */
export function addScript(scripts: readonly ScriptRef[] | null | undefined, entity: CoreEntity | undefined, data: object): void {
  entity?.scriptComp?.addScripts(scripts, data)
}

export function addPrompt(promptId: number, userId: Id | undefined, data?: object): void {
  CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addInfo(promptId, userId, data)
}

export function removePrompt(promptId: number): void {
  CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.removeInfo(promptId)
}

export function battleBus(): LocalEventDispatcher {
  return LocalEventDispatcher.getInst(UIDefine.BattleModule)
}

export function logInBattle(id: LogId, ...args: unknown[]): void {
  CMD.instance.operlog(id, LogType.InBattle, args)
}
