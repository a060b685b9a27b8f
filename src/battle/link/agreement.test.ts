/** Whole matches of bots through the real client: what it makes of the pushes is what the server has. */
import { expect, it, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { Pos } from '#battle/define/snapshot'
import { correctedPlace } from '#battle/link/heroMoves'
import { BattleTime } from '#common/BattleTime'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Snapshot } from '#server/battle/snapshot'

/** Frames between two comparisons, and by which the server is kept ahead, so that the client never predicts. */
const EVERY = 150
const LEAD = 3
const TOLERANCE = 2

const sorted = (ids: Iterable<unknown>) => [...ids].map(String).sort().join()

/** What differs between the client, at the end of a frame, and the server's snapshot of that frame. */
function differences({ frameId, heroList, userList, boxList, doorList, effectList }: Snapshot): string[] {
  const { creator, battleProxy } = CombatApi
  const found: string[] = []
  const compare = (what: string, client: unknown, server: unknown) => client === server || found.push(`frame ${frameId}, ${what}: ${client}, not ${server}`)
  const isOff = (at: Pos | undefined, { x, y }: Pos) => !at || Math.hypot(at.x - x, at.y - y) > TOLERANCE
  compare('heroes', sorted(battleProxy.getMoveEnityData().keys()), sorted(heroList.map(({ uid }) => uid)))
  for (const { uid, pos, attribs, status = [], moveInfo } of heroList) {
    const hero = creator.getEntity(uid)
    // A dash slides on the client's own clock.
    const isDashing = status.some(({ params }) => params?.terminus)
    if (!isDashing && isOff(hero?.isRole() ? correctedPlace(hero, { x: 0, y: 0 }) : undefined, pos))
      compare(`place of ${uid}`, `${hero?.positionComp?.x} ${hero?.positionComp?.y}`, JSON.stringify([pos, moveInfo]))
    compare(`hp of ${uid}`, hero?.attributeComp?.hp, attribs.hp)
    compare(`statuses of ${uid}`, sorted(hero?.statusComp?.statusDic.keys() ?? []), sorted(status.map(({ statusId }) => statusId)))
  }
  for (const { userID, isOver, keyList = [], itemList = [] } of userList) {
    const user = battleProxy.getRoleInfo(userID)
    compare(`${userID} is out`, user?.isOver, isOver)
    compare(`bag of ${userID}`, sorted(user?.bagDic.keys() ?? []), sorted([...keyList, ...itemList].flatMap((item) => item?.uid ?? [])))
  }
  for (const { boxId, openedCount } of boxList.filter(({ color }) => color))
    compare(`stage of ${boxId}`, creator.getEntity(boxId)?.boxComp?.openCount, openedCount)
  for (const { id, isOpen } of doorList) compare(`${id} is open`, creator.getEntity(id)?.doorComp?.opened, isOpen)
  for (const { effectUid, endFrame = 0, createFrame = 0 } of effectList) {
    if (endFrame - createFrame > EVERY) compare(`effect ${effectUid} is there`, !!creator.getEntity(effectUid), true)
  }
  return found
}

it.for([
  ['a standard match', { as: 'human', seed: 2 }],
  ["the ghost's match", { as: 'ghost', roleId: 308, seed: 3 }],
  ['the battleground', { battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND }],
  ['hunting', { battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING }],
] as const)('agrees with the server in %s, also after joining from a snapshot', { timeout: 240_000 }, async ([, options]) => {
  const battle = await enterBattle(options)
  const { match, host, seat } = battle
  seat.isBot = true
  const snapshots = new Map<number, Snapshot>()
  const step = match.step.bind(match)
  vi.spyOn(match, 'step').mockImplementation(() => {
    step()
    if (match.frameId % EVERY === 0 && !match.outcome) snapshots.set(match.frameId, match.snapshot())
  })
  const found: string[] = []
  let compared = 0
  const endFrame = CombatApi.sync.checkSyncAllComplete.bind(CombatApi.sync)
  vi.spyOn(CombatApi.sync, 'checkSyncAllComplete').mockImplementation(() => {
    const snapshot = snapshots.get(BattleTime.inst.frameID)
    // The echoes of the player's own moves hurry the client, which may use up the lead: a predicted frame is only a guess.
    if (snapshot && CombatApi.forecastCnt === 0 && snapshots.delete(BattleTime.inst.frameID) && ++compared) found.push(...differences(snapshot))
    endFrame()
  })

  // A team that is out gets its settlement, and no more frames.
  const isOver = () => !battle.client.server.game.battles.has(battle.client.player)
  host.advance(LEAD)
  await battle.until(() => isOver() || match.time > 40_000, 60_000)
  await battle.reconnect()
  host.advance(LEAD)
  await battle.until(() => isOver() || found.length > 0, match.mode.length)
  expect(found).toEqual([])
  expect(compared).toBeGreaterThan(8)
  // Not the check for leaks: what a finished match has booked lights up icons in the lobby.
  await battle.quit()
  expect(battle.takeErrors()).toEqual([])
})
