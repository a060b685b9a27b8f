/** Whole matches of bots with the real client. Its state has to agree with the server's. */
import { expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import { delayMessages, watchNotification } from '#battle/link/testing'
import { BattleTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { wireLog } from '#net/wireLog'
import type { Snapshot } from '#server/battle/snapshot'
import { StatusConfig } from '#tables/readers/StatusConfig'

/** Frames between two comparisons. */
const COMPARISON_INTERVAL = 50
/** The state of the network, and for how many frames. These phases are repeated during a match. */
const NETWORK_PHASES = [
  ['quick', 100],
  ['late', 250],
  ['bursts', 1400],
] as const
/** The connection is cut at the start of this phase, the second late one. */
const CUT_PHASE = 4
/** The number of frames that arrive together. This is also the fastest way through a match. */
const BURST_FRAMES = 70
/** The delays of successive messages, in ms. Their number has no common factor with `COMPARISON_INTERVAL`. */
const DELAYS = [150, 170, 420, 160, 155, 260, 150, 190, 700, 180, 330, 150, 165]
/** At the start of a quick phase the server is ahead by this many frames, so that the client has nothing to predict. */
const SERVER_LEAD = 3
/** Effects that last for more frames than this are visible for everybody. */
const LONG_EFFECT_FRAMES = 150
const TOLERANCE = 2
const THINGS = [EntityType.CofferBox, EntityType.KeyBox, EntityType.ItemBox, EntityType.SuperKeyBox, EntityType.Item]

const sorted = (ids: Iterable<unknown>) => [...ids].map(String).sort().join()

/**
 * What differs from the server's snapshot of a frame, in a client that has applied that frame and predicted `ahead` frames beyond it.
 * It has predicted them at the speeds that it knew then, which may be higher than this frame's: hence the heroes' `topSpeeds`.
 */
function differences(
  { frameId, heroList, userList, boxList, itemList, doorList, effectList }: Snapshot,
  ahead: number,
  topSpeeds: Map<unknown, number>,
): string[] {
  const { creator, battleProxy } = CombatApi
  const found: string[] = []
  const compare = (what: string, client: unknown, server: unknown) =>
    client === server || found.push(`frame ${frameId} + ${ahead}, ${what}: ${client}, not ${server}`)
  // Some statuses end by the client's own clock, which is ahead while it predicts.
  const statusesOf = (ids: number[]) => sorted(ids.filter((id) => ahead === 0 || !StatusConfig.inst.getTypeData(id)?.isClient))
  compare('heroes', sorted(battleProxy.getMoveEnityData().keys()), sorted(heroList.map(({ uid }) => uid)))
  for (const { uid, pos, attribs, status = [], moveInfo } of heroList) {
    const hero = creator.getEntity(uid)
    const at = hero?.roleMoveComp?.correctedPlace()
    // A dash slides on the client's own clock; where it has ended shows in the next comparison.
    const isDashing = status.some(({ params }) => params?.terminus)
    const stride = moveInfo ? ((topSpeeds.get(uid) ?? 0) * Config.syncFrameTime) / 1000 : 0
    const isOff = !at || Math.hypot(at.x - pos.x, at.y - pos.y) > TOLERANCE + ahead * stride
    if (isOff && !isDashing) compare(`place of ${uid}`, JSON.stringify(at), JSON.stringify([pos, moveInfo]))
    if (!moveInfo) compare(`${uid} walks`, hero?.roleMoveComp?.isMove, false)
    compare(`hp of ${uid}`, hero?.attributeComp?.hp, attribs.hp)
    compare(`statuses of ${uid}`, statusesOf([...(hero?.statusComp?.statusDic.keys() ?? [])]), statusesOf(status.map(({ statusId }) => statusId)))
  }
  for (const { userID, isOver, keyList = [], itemList = [] } of userList) {
    const user = battleProxy.getRoleInfo(userID)
    compare(`${userID} is out`, user?.isOver, isOver)
    compare(`bag of ${userID}`, sorted(user?.bagDic.keys() ?? []), sorted([...keyList, ...itemList].flatMap((item) => item?.uid ?? [])))
  }
  const coffers = boxList.filter(({ color }) => color)
  // A ghost gets to see neither the other boxes nor items.
  const things = battleProxy.getMyRoleInfo()?.roleType === RoleType.GHOST ? coffers : [...boxList, ...itemList]
  compare(
    'boxes and items',
    sorted(creator.getEntitysByTypeList(THINGS).map(({ key }) => key)),
    sorted(things.map((thing) => ('uid' in thing ? thing.uid : thing.boxId))),
  )
  for (const { boxId, openedCount } of coffers) compare(`stage of ${boxId}`, creator.getEntity(boxId)?.boxComp?.openCount, openedCount)
  for (const { id, isOpen } of doorList) compare(`${id} is open`, creator.getEntity(id)?.doorComp?.opened, isOpen)
  // A viewer isn't shown every effect.
  const shown = effectList.filter(({ effectUid, endFrame = 0, createFrame = 0 }) => creator.getEntity(effectUid) || endFrame - createFrame > LONG_EFFECT_FRAMES)
  const placed = creator.getEntityList().filter(({ skillItemEffectComp }) => skillItemEffectComp)
  compare('effects', sorted(placed.map(({ key }) => key)), sorted(shown.map(({ effectUid }) => effectUid)))
  return found
}

/** Compares after every `COMPARISON_INTERVAL` frames and after the last one, whether the client plays that frame or has predicted it. */
function watchAgreement({ match }: TestBattle) {
  const { sync } = CombatApi
  const seen = { waiting: new Map<number, Snapshot>(), found: [] as string[], played: 0, predicted: 0, received: 0 }
  const topSpeeds = new Map<number, number>()
  const check = (frameId: number, ahead: number) => {
    const snapshot = seen.waiting.get(frameId)
    if (!snapshot) return
    seen.waiting.delete(frameId)
    // The server ends a match before its heroes have made that frame's step.
    const guessed = match.outcome && frameId === match.frameId ? 1 : 0
    seen[ahead > 0 ? 'predicted' : 'played']++
    seen.found.push(...differences(snapshot, ahead + guessed, topSpeeds))
  }

  const step = match.step.bind(match)
  match.step = () => {
    step()
    for (const { uid, attribs } of match.heroes.all) topSpeeds.set(uid, Math.max(topSpeeds.get(uid) ?? 0, attribs.moveSpeed, attribs.runSpeed))
    if (match.frameId % COMPARISON_INTERVAL === 0 || match.outcome) seen.waiting.set(match.frameId, match.snapshot())
  }
  const takeFrame = sync.onFrameUpdate.bind(sync)
  sync.onFrameUpdate = (push) => {
    const ahead = BattleTime.inst.frameID - push.frameId + 1
    takeFrame(push)
    seen.received = push.frameId
    if (ahead > 0) check(push.frameId, ahead)
  }
  const endFrame = sync.checkSyncAllComplete.bind(sync)
  sync.checkSyncAllComplete = () => {
    if (BattleTime.inst.frameID <= seen.received) check(BattleTime.inst.frameID, 0)
    endFrame()
  }
  return seen
}

/** The number: at least this many frames that the client has played, and as many that it has predicted, are compared. */
it.for([
  ['a standard match', { as: 'human', seed: 2 }, 8],
  ["the ghost's match", { as: 'ghost', roleId: 308, seed: 3 }, 8],
  // The player's team is out early.
  ['the battleground', { battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND }, 3],
  ['hunting', { battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING }, 10],
] as const)('agrees with the server in %s, on a quick and on a late network, also after joining from a snapshot', async (one) => {
  const [, options, minimum] = one
  const battle = await enterBattle(options)
  const { match, host, seat, client } = battle
  seat.isBot = true
  // Printing every push would take longer than playing it.
  wireLog.on = false
  const seen = watchAgreement(battle)
  const settlements = watchNotification(MainNotes.GAME_SETTLEMENT)
  let isLate = false
  let messages = 0
  delayMessages(battle, () => (isLate ? DELAYS[messages++ % DELAYS.length] : 0))
  // A team that is out gets its settlement, and no more frames.
  const isOver = () => !client.server.game.battles.has(client.player)

  for (let phase = 0; !isOver() && seen.found.length === 0; phase++) {
    const [network, frames] = NETWORK_PHASES[phase % NETWORK_PHASES.length]
    const end = match.frameId + frames
    isLate = network === 'late'
    // Frames that the cut swallows are never applied.
    if (phase === CUT_PHASE) await battle.reconnect().then(() => seen.waiting.clear())
    if (network === 'quick') host.advance(SERVER_LEAD)
    while (network === 'bursts' && !isOver() && match.frameId < end) {
      host.advance(BURST_FRAMES)
      await battle.until(() => isOver() || BattleTime.inst.frameID >= match.frameId - Config.fastFowardFrameNum)
    }
    await battle.until(() => isOver() || match.frameId >= end)
    isLate = false
    // Delayed messages must arrive before a burst that ends with a kick, because on a real connection the kick couldn't overtake them.
    if (network === 'late') await battle.wait(Math.max(...DELAYS))
  }
  expect(seen.found).toEqual([])
  await battle.until(() => settlements.length > 0)
  await battle.frames(2)
  expect(seen.found).toEqual([])
  expect([...seen.waiting.keys()].filter((frameId) => frameId <= seen.received)).toEqual([])
  expect(Math.min(seen.played, seen.predicted)).toBeGreaterThanOrEqual(minimum)
  // `quit` leaves out the check for leaks: a finished match may add icons to the lobby.
  await battle.quit()
  expect(battle.takeErrors()).toEqual([])
})
