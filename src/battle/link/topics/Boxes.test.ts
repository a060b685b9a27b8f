import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { BattleData } from '#battle/define/snapshot'
import type { EntityWith } from '#battle/ecs/CoreEntity'
import { humanOf, play, shownEffects, stampIn, watchHud, watchToasts } from '#battle/link/testing'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement } from '#common/define/settlement'

function cofferOf(color: number): EntityWith<'boxComp'> {
  return CombatApi.creator.getEntitysByType(EntityType.CofferBox).find(({ boxComp }) => boxComp?.color === color) as EntityWith<'boxComp'>
}

it('follows the opening of a key box on the server to the key on the ground', async () => {
  const battle = await enterBattle({ quiet: true })
  const { hero } = battle
  const box = CombatApi.creator.getEntitysByType(EntityType.KeyBox)[0]
  const { key, boxComp, positionComp } = box
  await battle.place({ x: positionComp!.x, y: positionComp!.y + 40 })
  CombatApi.link.requests.openBox({ radian: -1.57, boxId: key })
  await battle.wait(2500)
  expect([boxComp?.openUserIdList, hero.attributeComp.openBoxUid, hero.displayComp.angleBool]).toEqual([[battle.userID], key, false])
  expect(boxComp?.progress).toBeCloseTo(50, -1)

  await battle.until(() => !CombatApi.creator.getEntity(key))
  expect([hero.attributeComp.openBoxUid, hero.displayComp.angleBool, CombatApi.battleProxy.getMyRoleInfo()?.openItemBoxCnt]).toEqual(['', true, 1])
  expect(CombatApi.creator.getEntitysByType(EntityType.Item)).toHaveLength(1)
  await battle.leave()
})

it("counts a coffer's stages up to its last, with a bar for the viewer and an announcement at the third", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_MISC_UI', 'HUD_PROGRESS_COFE_BOX')
  const { key: boxId, boxComp } = cofferOf(2)
  const opening = { userID: battle.userID, boxId }
  await play(battle, 'BATTLE_OPEN_BOX_SPEED', { heroUid: battle.hero.key, boxId, progress: 10, speed: 5 })
  await play(battle, 'BATTLE_BRO_OPEN_BOX', opening)
  expect(boxComp.openUserIdList).toEqual([battle.userID])
  await play(battle, 'BATTLE_BRO_CANCEL_OPEN_BOX', opening)
  const bar = { key: `BAR_TYPE_OPEN_COFFER${boxId}` }
  expect(calls('setData')).toMatchObject([[{ ...bar, progress: 10, totalTime: 20_000, cofeBox: 2 }], [{ ...bar, isRemove: 1 }]])
  expect([boxComp.progress, boxComp.openCount, battle.hero.roleActionComp.otherActionInfo]).toEqual([0, 0, null])

  const stages = []
  for (let i = 0; i < 4; i++) {
    await play(battle, 'BATTLE_BRO_OPEN_BOX_FINISH', opening)
    stages.push([boxComp.openCount, calls('OpenThree').length, shownEffects().includes(990_006)].join())
  }
  expect(stages).toEqual(['1,0,false', '2,0,false', '3,1,true', '3,0,true'])
  // The coffer is out of sight.
  await battle.wait(1000)
  expect(calls('addCofeBoxOpen')).toEqual([[2]])
  await battle.leave()
})

it('gives the ghost one arrow to an opener of another element, also after a reconnect, and only a count for one of the same', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const calls = watchHud('HUD_PROMPT_UI')
  const opening = (element: number) => ({ userID: humanOf(battle, element).ownerBattleUserId, boxId: cofferOf(3).key })
  const arrows = () => shownEffects().filter((id) => id === CombatDefine.EFFECT_OPENING_COFFER_ARROW).length
  await play(battle, 'BATTLE_BRO_OPEN_BOX', opening(3))
  expect([calls('addInfo'), arrows()]).toEqual([[[1, battle.userID, { num: 1 }]], 0])
  await play(battle, 'BATTLE_BRO_CANCEL_OPEN_BOX', opening(3))
  await play(battle, 'BATTLE_BRO_OPEN_BOX', opening(4))
  expect([calls('removeInfo'), calls('addInfo'), arrows()]).toEqual([[[1]], [], 1])

  const snapshot = structuredClone(battle.match.snapshot()) as Required<BattleData>
  const { userID, boxId } = opening(4)
  snapshot.boxList.find((box) => String(box.boxId) === boxId)!.openerIds = [userID]
  CombatApi.facade.sendNotification(MainNotes.RECONNECT_GET_BATTLE_DATA, snapshot)
  expect(arrows()).toBe(1)
  await battle.leave()
})

it('tells everybody of a seal, with a toast for whoever was opening that coffer, and shows one seal at a time', async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROMPT_UI')
  const toasts = watchToasts()
  const { key: boxUid, boxComp } = cofferOf(1)
  const seal = () => play(battle, 'BATTLE_EFFECT_BROKEN_ARRAY_BLOCK', { boxUid, blockEndTime: stampIn(8500), blockType: 'item', blockSourceId: 813 })
  await seal()
  const firstSeal = boxComp.blockEntityKey
  boxComp.addOpenUserID(battle.userID)
  await seal()
  expect(toasts).toEqual(['金玄关已被封条封闭，8秒后才能开启'])
  expect(calls('addInfo')).toMatchObject(Array(2).fill([10, battle.userID, { five1: '金', name: '封条：' }]))
  expect([CombatApi.creator.getEntity(firstSeal), shownEffects().filter((id) => id === 2014)]).toEqual([undefined, [2014]])
  await battle.leave()
})

it('finds the coffer that became full last: by the word of the server, else by its own times, else the first of metal', async () => {
  const battle = await enterBattle({ quiet: true })
  const last = (...completeSafes: string[]) => CombatApi.link.boxes.getNearCoffeEntity({ completeSafes } as IBattleSettlement)?.boxComp?.color
  expect(last()).toBe(1)
  cofferOf(4).boxComp.allOpenTime = 900
  cofferOf(2).boxComp.allOpenTime = 500
  expect([last(cofferOf(4).key, cofferOf(5).key), last('gone')]).toEqual([5, 4])
  await battle.leave()
})
