/** Small functions that several topics use. */
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { angleOfRadian, CombatMath } from '#battle/context/CombatMath'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ProgressBarUIData } from '#battle/define/ProgressBarUIData'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { passedTime } from '#common/BattleTime'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import type { Vec2 } from '#platform/util/geometry'
import type { ScriptRef } from '#tables/ScriptRef'

/** The `code` of a refusal, in replies and pushes. */
export const REFUSED = 1
/** The `damageType` that is passed to scripts when an attack has hurt no hero. */
export const MISS = -1
/** The `serverType` of a status that was added by a push. */
export const BY_SERVER = 1

/** No bar or countdown is shown for something that ends sooner than this. */
const ALMOST_OVER_MS = 100

// --- users

export function myUserId(): string {
  return String(GlobalValue.userInfo.userID)
}

// --- times and places

export function stillLasts(endTime: number): boolean {
  return endTime - passedTime() > ALMOST_OVER_MS
}

/** How a bar from `startTime` to `endTime` stands now; undefined if that is over. */
export function barBetween(startTime: number, endTime: number): Pick<ProgressBarUIData, 'startTime' | 'progress' | 'totalTime'> | undefined {
  if (!stillLasts(endTime)) return undefined
  const totalTime = endTime - startTime
  return { startTime, progress: Math.max(0, ((passedTime() - startTime) / totalTime) * 100), totalTime }
}

/** Copies a place from a push. Throws if it is invalid, so that it doesn't get into a component. */
export function placeOf(pos: Vec2): Vec2 {
  if (!Number.isFinite(pos?.x) || !Number.isFinite(pos.y)) throw new TypeError(`not a place: ${JSON.stringify(pos)}`)
  return { x: pos.x, y: pos.y }
}

/** Moves a thing on the map, and the obstacle around it. */
export function moveThing({ positionComp: at, obstacleComp }: CoreEntity, { x, y }: Vec2): void {
  if (!at || (at.x === x && at.y === y)) return
  at.moveTo(x, y)
  obstacleComp?.place()
}

/** Puts an effect or an element where it would be if it were created anew: at the server's place plus the offset in its row. */
export function placeAsCreated(thing: CoreEntity, pos: Vec2): void {
  const { x, y } = placeOf(pos)
  const { offsetX = 0, offsetY = 0 } = thing.effectComp?.typeData.param ?? {}
  moveThing(thing, { x: x + offsetX, y: y - offsetY })
}

/** Turns a hero at once: to `radian`, or without that toward the target. */
export function face(hero: RoleEntity, radian: number | null | undefined, target?: CoreEntity): void {
  if (typeof radian === 'number') hero.displayComp.mustAngle = angleOfRadian(radian)
  else if (target?.positionComp) hero.displayComp.mustAngle = CombatMath.getNewAng(target.positionComp, hero.positionComp)
  else return
  // A stop in the same frame is applied later, and its heading would turn the hero back.
  const move = CombatApi.sync.getStateCache(hero.key)
  if (move?.stopFlag) move.rad = undefined
}

export function roleSkinOf(hero: RoleEntity | undefined): RoleAniSkin | undefined {
  const skin = hero?.displayComp.content
  return skin instanceof RoleAniSkin ? skin : undefined
}

// --- notifications, widgets, scripts

export const notify: typeof CombatApi.facade.sendNotification = CombatApi.facade.sendNotification.bind(CombatApi.facade)

/** Shows a widget over an entity. The battle has one widget of each kind, which the first call creates from its package item. */
export function showInScene(key: 'HUD_BOX_OPEN_BAR' | 'HUD_ROLE_TALK_UI', item: string, over: CoreEntity, data: object): void {
  const { creator } = CombatApi
  const place = over.displayComp?.content
  const widget = CombatApi.hud(key) ?? createBattleUi<BaseBattleUI>(item)
  if (!widget) return
  const { uiComp } = creator.getEntity(key) ?? creator.createUIEntity(widget, key)
  if (place) centred(widget).setPosition(place.x, place.y)
  notify(SceneDefine.ADD_ITEM_TO_SCENE, { display: widget, layer: SceneDefine.PLAYER_MYSELF_LAYER })
  if (!uiComp) return
  uiComp.data = data
  uiComp.setVisilbe(true)
}

/** Adds scripts that a row names to an entity. */
export function addScript(scripts: readonly ScriptRef[] | null | undefined, entity: CoreEntity | undefined, data: object): void {
  entity?.scriptComp?.addScripts(scripts, data)
}

export function addPrompt(promptId: number, userId: Id | undefined, data?: object): void {
  CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addInfo(promptId, userId, data)
}

export function removePrompt(promptId: number): void {
  CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.removeInfo(promptId)
}
