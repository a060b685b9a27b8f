/*
 * Drives a test battle through player requests and pushes, and checks what the topics leave
 * behind: HUD calls, queued scripts, bag contents, door state and the warning window. Tests enter
 * a quiet battle, start watching before they act, and leave at the end. The item tests follow a
 * use from its start to its removal on the bar, and the last two cover a door ban and the
 * take-over warning.
 */
import { expect, it, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import type { BattleData } from '#battle/define/snapshot'
import { HinderType } from '#battle/geometry/HinderType'
import { play, stampIn, watchHud, watchScripts } from '#battle/link/testing'
import { MainNotes } from '#common/define/MainNotes'
import { ItemConfig } from '#tables/readers/ItemConfig'

const BANDAGE = 801
const FIRE_SUPER_KEY = 2004

it('prepares an item with a bar, and uses it up or lets a cast break it off', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 103, itemIds: [BANDAGE] })
  const calls = watchHud('HUD_PROGRESS_BAR')
  const started = watchScripts(battle.hero)
  const bag = CombatApi.battleProxy.getMyRoleInfo()!
  const item = bag.getItemByIndex('item', 0)!
  const row = item.typeData!
  // Keeps the calls whose key ends in this item's uid, so bars for other things can't disturb the
  // counts.
  const bars = () => calls('setData').filter(([bar]) => (bar as { key: string }).key === `BAR_TYPE_PRE_ITEM${item.uid}`)
  CombatApi.link.requests.useItem(item.uid, { id: BANDAGE })
  await battle.frames(4)
  // The cast comes a few frames into a use of about 2000, so it breaks the use off long before its
  // end.
  CombatApi.link.skills.cast({ skillId: 1031 })
  expect([started.slice(0, 2), item.useEndTime, battle.hero.attributeComp.clientUseItem]).toEqual([
    [row.preUseItemClientScripts, row.canclePreClientScripts],
    0,
    null,
  ])
  // A precision of -2 accepts a difference below 50, which leaves room for the time between the
  // push and the bar. The second call is the removal that follows the cancel.
  expect(bars()).toMatchObject([[{ type: 2, totalTime: expect.closeTo(2000, -2) }], [{ isRemove: 1 }]])

  await battle.frames(4)
  CombatApi.link.requests.useItem(item.uid, { id: BANDAGE })
  // 2300 outlasts the bar of about 2000, so the use completes by itself and the single bandage is
  // gone from the bag.
  await battle.wait(2300)
  expect([started.at(-1), bars().at(-1), bag.getBagNum('item')]).toMatchObject([row.useItemClientScripts, [{ isRemove: 1 }], 0])
  await battle.leave()
})

it('goes on with the use that a snapshot reports of a hero, and shows the prompts of its item', async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROGRESS_BAR', 'HUD_PROMPT_UI')
  // The snapshot is edited as a copy, so the running use is added to what the client is told and
  // not to the match's own data.
  const snapshot = structuredClone(battle.match.snapshot()) as BattleData
  const use = { itemId: BANDAGE, itemUid: 70, useStartTime: stampIn(-500), useEndTime: stampIn(1500) }
  Object.assign(snapshot.heroList!.find(({ uid }) => String(uid) === battle.hero.key)!, { useItemInfo: use })
  CombatApi.facade.sendNotification(MainNotes.RECONNECT_GET_BATTLE_DATA, snapshot)
  // The use began 500 ago and has 1500 to go. The bar must still get the whole 2000 and not the
  // remainder.
  expect(calls('setData')).toContainEqual([expect.objectContaining({ key: 'BAR_TYPE_PRE_ITEM70', totalTime: 2000 })])

  const row = ItemConfig.inst.getTypeData(BANDAGE)!
  // The handler looks the row up again by id, so the getter is replaced on the row itself. It is
  // restored before the assertion, so that a failure there can't leave it replaced.
  const promptList = vi.spyOn(row, 'promptList', 'get').mockReturnValue([13])
  await play(battle, 'BATTLE_USE_ITEM', { heroUid: battle.hero.key, ...use })
  promptList.mockRestore()
  expect(calls('addInfo').filter(([id]) => id === 13)).toEqual([[13, battle.userID, { itemName: row.name }]])
  await battle.leave()
})

it("runs a super key on the coffer bar in the key's colour, for the time of its row when the push has no end", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROGRESS_COFE_BOX')
  // An end of 0 counts as no end, so the expected 20000 comes from the use time of the row.
  const use = { heroUid: battle.hero.key, itemId: FIRE_SUPER_KEY, itemUid: 70, useEndTime: 0 }
  await play(battle, 'BATTLE_PREPARE_USE_ITEM', use)
  await play(battle, 'BATTLE_CANCEL_PREPARE_USE_ITEM', use)
  expect(calls('setData')).toMatchObject([[{ cofeBox: 4, progress: 0, totalTime: 20_000 }], [{ key: 'BAR_TYPE_PRE_ITEM70', isRemove: 1 }]])
  await battle.leave()
})

it('shuts and locks an open door with a ban, and leaves an ordinary closed door when it is cleared', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: doorId, doorComp } = CombatApi.creator.getEntitysByType(EntityType.Door)[0]
  // The obstacle kind is undefined while the door has no polygon, which is what the open door
  // shows below.
  const state = () => [doorComp?.opened, doorComp?.poly?.hinderType, doorComp?.forbidCamp]
  await play(battle, 'BATTLE_BOR_OPEN_DOOR_FINISH', { doorId })
  expect(state()).toEqual([true, undefined, 0])
  // The ban arrives while the door is open, and the lock is checked after the door has closed.
  await play(battle, 'BATTLE_EFFECT_OPEN_DOOR_BAN', { doorId, camp: 1, startTime: stampIn(0), endTime: stampIn(8000) })
  await play(battle, 'BATTLE_BRO_CLOSE_DOOR_FINISH', { doorId })
  expect(state()).toEqual([false, HinderType.LOCK_DOOR, 1])
  // The sound is fetched before the ban is cleared, because the door may no longer refer to it
  // afterwards. Without a sound the check below passes as well.
  const sound = CombatApi.creator.getEntity(doorId)?.doorComp?.banAudioItem
  await play(battle, 'BATTLE_EFFECT_CLEAR_DOOR_BAN', { doorId })
  expect([...state(), sound?.disposed ?? true]).toEqual([false, HinderType.DOOR, 0, true])
  await battle.leave()
})

it('warns an idle player once, and gives the hero back at the tap', async () => {
  const battle = await enterBattle({ quiet: true })
  // The second push comes while the first window is showing, so its text must not appear.
  for (const content of ['托管中', '又一次']) await play(battle, 'BATTLE_ILLEGAL_WARNING', { content, button: '我回来了' })
  await battle.wait(500)
  expect([battle.tester.words().includes('托管中'), battle.tester.words().includes('又一次')]).toEqual([true, false])
  await battle.tester.tap('sureBtn')
  await battle.wait(500)
  // The tap sends one request, and the window goes away in the callback of that request, hence the
  // wait before this check.
  expect([battle.sent('closeAiTakeOver').length, battle.tester.words().includes('托管中')]).toEqual([1, false])
  await battle.leave()
})
