/** Helpers for tests of the link: they record its calls of widgets, scripts and listeners until the battle or the test ends. */
import { onTestFinished, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { HudKey } from '#battle/define/HudWidgets'
import type { BattlePushes, PushName } from '#battle/define/pushes'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { BattleTime, passedTime } from '#common/BattleTime'
import { ELEMENTS, RoleType } from '#common/define/Enums'
import { Toasts } from '#framework/ui/Toasts'
import { Tagged } from '#platform/ui/text/Tagged'
import { listOf } from '#tables/listOf'

/** Pushes a body, and plays its frame. */
export async function play<Name extends PushName>(battle: TestBattle, name: Name, body: BattlePushes[Name]): Promise<void> {
  battle.push(name, body)
  await battle.frames(2)
}

/** Delays each message of the battle's server by as many ms as `delay` returns. The messages stay in their order. */
export function delayMessages(battle: TestBattle, delay: () => number): void {
  const socket = CombatApi.link.m_pBattleScoket!
  const receive = socket.onData.bind(socket)
  const { clock } = battle.client.ports
  const underWay: { isDue: boolean; deliver(): void }[] = []
  const spy = vi.spyOn(socket, 'onData').mockImplementation((bytes, transport) => {
    const ms = delay()
    if (ms === 0 && underWay.length === 0) return receive(bytes, transport)
    const message = { isDue: false, deliver: () => receive(bytes, transport) }
    underWay.push(message)
    clock.setTimer(() => {
      message.isDue = true
      while (underWay[0]?.isDue) underWay.shift()?.deliver()
    }, ms)
    return undefined
  })
  onTestFinished(() => spy.mockRestore())
}

/** The server's time stamp this many ms from now. */
export function stampIn(ms: number): number {
  return BattleTime.inst.battleStartTime + passedTime() + ms
}

export function humanOf(battle: TestBattle, element: number): RoleEntity {
  return battle.heroOf(CombatApi.battleProxy.getRollInfoByColor(element)!.userID)
}

export function ghostOf(battle: TestBattle): RoleEntity {
  return battle.heroOf(CombatApi.battleProxy.getRolesByType(RoleType.GHOST)[0].userID)
}

/** The hero faces right on an empty map without lamps, which would show the ghost at any distance. */
export async function inTheOpen(): Promise<{ battle: TestBattle; ghost: RoleEntity; putGhost(dx: number): Promise<void> }> {
  const battle = await enterBattle({ quiet: true })
  const { sceneProxy, creator } = CombatApi
  await battle.walk(0, 200)
  for (const occluder of [...sceneProxy.shaderList]) sceneProxy.removeOccluder(occluder)
  sceneProxy.grassarr.fill(0)
  for (const entity of creator.getEntityList()) if (entity !== battle.hero && entity.pointViewComp) entity.removeComponent(entity.pointViewComp)
  const ghost = ghostOf(battle)
  const putGhost = async (dx: number) => {
    ghost.positionComp.x = battle.hero.positionComp.x + dx
    ghost.positionComp.y = battle.hero.positionComp.y
    await battle.frames(3)
  }
  return { battle, ghost, putGhost }
}

/** The human bots. */
export function othersOf(battle: TestBattle): RoleEntity[] {
  return ELEMENTS.map((element) => humanOf(battle, element)).filter((hero) => hero !== battle.hero)
}

/** Replaces these widgets with mocks. The returned function gives the arguments of all calls of a method since it was last asked. */
export function watchHud(...keys: HudKey[]): (method: string) => unknown[][] {
  const calls = new Map<string, unknown[][]>()
  const note =
    (method: string) =>
    (...args: unknown[]) =>
      void calls.set(method, [...(calls.get(method) ?? []), args])
  const standIn = new Proxy({}, { get: (_, method) => note(String(method)) })
  const { creator } = CombatApi
  const find = creator.getUIEntitySkin.bind(creator)
  vi.spyOn(creator, 'getUIEntitySkin').mockImplementation((key) => (keys.includes(key as HudKey) ? standIn : find(key)) as never)
  return (method) => calls.get(method)?.splice(0) ?? []
}

/** Records the script lists that are added to the hero, without starting them. */
export function watchScripts(hero: RoleEntity): unknown[] {
  const lists: unknown[] = []
  const spy = vi.spyOn(hero.scriptComp, 'addScripts').mockImplementation((refs) => {
    if (listOf(refs).length > 0) lists.push(refs)
  })
  onTestFinished(() => spy.mockRestore())
  return lists
}

/** The words of the toasts that appear from now on. */
export function watchToasts(): unknown[] {
  const texts: unknown[] = []
  const spy = vi.spyOn(Toasts, 'show').mockImplementation((text) => {
    texts.push(text instanceof Tagged ? String(text) : text)
    return null
  })
  onTestFinished(() => spy.mockRestore())
  return texts
}

/** Records the bodies of a notification. */
export function watchNotification(name: string): unknown[] {
  const bodies: unknown[] = []
  CombatApi.scope.listen(CombatApi.facade, name, (body) => bodies.push(body))
  return bodies
}

/** The rows of the effects that are shown. */
export function shownEffects(): number[] {
  return CombatApi.creator.getEntityList().flatMap(({ effectComp }) => effectComp?.typeData.id ?? [])
}
