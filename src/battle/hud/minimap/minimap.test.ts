import { expect, it, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { finger, skillButton, tap } from '#battle/hud/controls/testing'
import { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { MapFog } from '#battle/hud/minimap/MapFog'
import { BattleOtherPointComp } from '#battle/hud/minimap/marks/BattleOtherPointComp'
import { PingReports } from '#battle/hud/minimap/network/PingReports'
import { findTeleportTarget } from '#battle/hud/minimap/teleportTarget'
import { ghostOf } from '#battle/link/testing'
import { effectsOf } from '#battle/scripts/testing'
import { rowLike } from '#battle/world/testing'
import { OpenMapType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Graphics } from '#platform/engine/render/Graphics'
import { rebuildPending } from '#platform/engine/render/rebuild'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { LIFE } from '#server/battle/tuning'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { SmallMapTagConfig } from '#tables/readers/SmallMapTagConfig'

const HIDER_MARK = 11_111

const minimap = () => CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)!.mapComp
const marks = (item: string) => minimap().otherBox.children.filter((mark) => mark.packageItem?.name === item)

const middleOfMap = () => ({ x: CombatApi.sceneProxy.renderwidth / 2, y: CombatApi.sceneProxy.renderheight / 2 })
const near = ({ x, y }: { x: number; y: number }) => ({ x: expect.closeTo(x, -1), y: expect.closeTo(y, -1) })

const mapWindow = () => CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)!
const largeMap = () => mapWindow().getChild<FuiComponent>('container').getChild<BattleSmallMapComp>('mapComp')
const tagsOf = (view: BattleSmallMapComp, res: string) =>
  view.otherBox.children.filter((mark) => mark instanceof BattleOtherPointComp && mark.visible && mark.smallMapTagTypeData.res === res)

it('the own point follows the hero and clears the fog, which is cut only then and comes back from storage', async () => {
  const battle = await enterBattle({ quiet: true })
  const { fog } = BattleMapMgr.instance
  const point = minimap().points.mine!
  await battle.wait(700)
  expect([point.visible, point.x, fog.isExplored(point.x, point.y)]).toEqual([true, battle.hero.positionComp.sceneX * minimap().curScaleX, true])

  const circles = vi.spyOn(Graphics.prototype, 'circle')
  fog.explore(224, 10)
  await battle.wait(1300)
  expect([circles.mock.calls.length, fog.isExplored(0, 18)]).toEqual([0, false])

  for (let cell = 0; cell < 15; cell++) fog.explore(8 * cell, 0)
  await battle.wait(700)
  const { battleID } = CombatApi.battleProxy
  const explored = GlobalValue.pointMap
  const later = (battleId: string | number, memory: typeof explored, watchRecord = false) => {
    Object.assign(GlobalValue, { pointMap: memory, watchRecord })
    const isExplored = new MapFog(battleId).isExplored(80, 0)
    GlobalValue.watchRecord = false
    return isExplored
  }
  expect({
    reconnect: later(battleID, explored),
    restart: later(battleID, undefined),
    nextBattle: later('another', undefined),
    replay: later(battleID, explored, true),
  }).toEqual({ reconnect: true, restart: true, nextBattle: false, replay: false })
  GlobalValue.pointMap = explored
  await battle.leave()
  const next = await enterBattle({ quiet: true })
  expect(BattleMapMgr.instance.fog.isExplored(80, 0)).toBe(false)
  await next.leave()
})

it('a role whose row names another mark for the minimap is created all the same', async () => {
  const battle = await enterBattle({ quiet: true })
  const entry = battle.match.snapshot().heroList[0]
  const roleId = rowLike(RoleConfig.inst, entry.roleId, { smallMapTagId: 0, misc: { roleMapPointResName: 'OtherPointComp' } })
  expect(() => CombatApi.creator.createRole({ ...entry, uid: 9100, roleId })).not.toThrow()
  await battle.leave()
})

it('reply times reach the battle server every half minute', async () => {
  const battle = await enterBattle({ quiet: true })
  const sent = vi.spyOn(CombatApi.link.requests, 'clientPing').mockReturnValue()
  const reports = new PingReports()
  reports.reportIfDue(1)
  reports.add(80)
  for (const time of [29_000, 30_002]) reports.reportIfDue(time)
  expect(sent.mock.calls.map(([pings]) => pings)).toEqual([[], [80]])
  await battle.leave()
})

it('writes nothing to the screen while nobody moves', async () => {
  const battle = await enterBattle({ quiet: true })
  await battle.wait(3000)
  const draw = battle.client.ports.draw!
  const before = draw.pushes
  for (let tick = 0; tick < 120; tick++) minimap().ecsUpdate(16)
  rebuildPending()
  expect(draw.pushes).toBe(before)
  await battle.leave()
})

it('a tap signals once in a cooldown; pings of the own camp and warnings come and go', async () => {
  const battle = await enterBattle({ quiet: true })
  tap(battle, 'smallMapUI/mapComp')
  tap(battle, 'smallMapUI/mapComp')
  battle.push('BATTLE_BRO_MINIMAP', { index: 1, type: 1, camp: 99, x: 500, y: 500 })
  // Written one after the other, the digits of both are the same.
  for (const pos of [
    { x: 11, y: 1 },
    { x: 1, y: 11 },
  ]) {
    battle.push('BATTLE_BRO_MINIMAP_WARN', { pos, type: 1 })
    await battle.frames(3)
  }
  expect(battle.sent('broadcastMinimap')).toMatchObject([{ type: 3, camp: battle.hero.camp, ...near(middleOfMap()) }])
  const counts = () => ['MapSignalTipBlue', 'MapSignalTipRed', 'MapWarningTip'].map((item) => marks(item).length)
  expect(counts()).toEqual([1, 0, 2])
  await battle.wait(3200)
  expect([counts(), battle.sent('ping').length > 0]).toEqual([[0, 0, 0], true])
  await battle.leave()
})

it('the map window acts on a touch that ends inside it, and closes only for those who may close it', async () => {
  const battle = await enterBattle({ quiet: true })
  battle.push('BATTLE_BRO_MINIMAP', { index: 1, type: 1, camp: battle.hero.camp, x: 500, y: 500 })
  await battle.frames(3)
  await battle.tester.tap('rightButtonsUI/btnDanger')
  const window = mapWindow()
  const pings = () => largeMap().otherBox.children.filter((mark) => mark.packageItem?.name === 'MapSignalTipRed').length
  expect(pings(), 'a signal from before the opening').toBe(0)
  const staysAfter = async (close: () => void) => {
    close()
    await battle.wait(400)
    return window.parent !== null
  }
  await battle.wait(400)
  const leaving = finger(battle, 'container/mapComp')
  leaving.moveTo('smallMapUI/mapComp')
  leaving.lift()
  await battle.frames(2)
  expect(battle.sent('broadcastMinimap')).toEqual([])
  const choosing = finger(battle, 'container/mapComp')
  expect(await staysAfter(() => battle.steer(0)), 'the other thumb walks').toBe(true)
  battle.release()
  choosing.lift()
  await battle.wait(400)
  expect(battle.sent('broadcastMinimap')).toMatchObject([{ type: 1 }])
  expect(pings()).toBe(1)

  window.hideOffOrOn(true)
  expect([await staysAfter(() => tap(battle, 'btnClose')), await staysAfter(() => window.hide(1234))]).toEqual([true, true])
  window.hideOffOrOn(false)
  expect(await staysAfter(() => tap(battle, 'btnClose'))).toBe(false)

  const wall = CombatApi.meshMap.hinders.find(({ lTop }) => lTop.x > 200 && lTop.y > 200)!
  const target = findTeleportTarget({ x: (wall.lTop.x + wall.rBottom.x) / 2, y: (wall.lTop.y + wall.rBottom.y) / 2 })!
  expect(CombatApi.meshMap.isReachableCirc(target.x, target.y, 1, 10)).toBe(true)
  await battle.leave()
})

it('an opponent who has gone out of sight while the map window was closed is not on it when it opens again', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key, ownerBattleUserId } = ghostOf(battle)
  const isOnMap = () => largeMap().points.find(key)!.visible
  const away = { x: battle.hero.positionComp.sceneX, y: battle.hero.positionComp.sceneY > 1500 ? 300 : 2700 }
  await battle.place(away, ownerBattleUserId)
  await battle.tester.tap('rightButtonsUI/btnDanger')
  await battle.place({ x: battle.hero.positionComp.sceneX + 60, y: battle.hero.positionComp.sceneY }, ownerBattleUserId)
  await battle.until(isOnMap)
  tap(battle, 'btnClose')
  await battle.wait(400)
  await battle.place(away, ownerBattleUserId)
  await battle.wait(3000)
  await battle.tester.tap('rightButtonsUI/btnDanger')
  await battle.frames(2)
  expect([mapWindow().parent !== null, isOnMap()]).toEqual([true, false])
  await battle.leave()
})

it('a ghost has no fog and sees no human out of sight; he casts onto the map, and the tag of what he placed takes a tap', async () => {
  const EYE = { role: 301, skill: 2015, tag: 6 }
  const battle = await enterBattle({ as: 'ghost', roleId: EYE.role, quiet: true })
  const row = SmallMapTagConfig.inst.getTypeData(EYE.tag)!
  row.clickScript = { name: '1001', param: { skillId: EYE.skill } }
  battle.match.skills.startCoolDowns(battle.seat.hero, 0)
  await battle.wait(1500)
  const shown = CombatApi.battleProxy.roles.filter(({ heroUid }) => minimap().points.find(heroUid)?.visible)
  const { x, y } = minimap().points.mine!
  expect([shown.map(({ userID }) => userID), BattleMapMgr.instance.fog.isExplored(x, y)]).toEqual([[battle.userID], false])

  await battle.tester.tap(skillButton(battle, EYE.skill))
  await battle.wait(400)
  tap(battle, 'container/mapComp')
  await battle.wait(2500)
  expect([battle.sent('cast'), mapWindow().parent]).toMatchObject([[{ skillId: EYE.skill, pos: near(findTeleportTarget(middleOfMap())!) }], null])
  expect(tagsOf(minimap(), 'eye')).toHaveLength(1)

  const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)!
  const skill = battle.hero.skillComp.getSkillInfo(EYE.skill)!
  hub.openMap4Skill(skill, { title: '点一只眼' }, OpenMapType.TAG_CLICK)
  await battle.wait(400)
  expect(battle.tester.textOf('container/title')).toBe('点一只眼')
  const cast = vi.spyOn(CombatApi.link.skills, 'cast').mockReturnValue()
  const [tag] = tagsOf(largeMap(), 'eye') as BattleOtherPointComp[]
  const place = largeMap().localToGlobal(tag.x, tag.y)
  battle.client.ports.input.tap(place.x, place.y)
  await battle.wait(400)
  expect([cast.mock.calls, mapWindow().parent]).toEqual([[[{ skillId: EYE.skill, effectUid: tag.ownerEnity.key }]], null])

  hub.openMap4Skill(skill, null, OpenMapType.DELIVER)
  await battle.wait(400)
  expect(battle.tester.textOf('container/title')).toBe('点击地图')
  await battle.leave()
})

it('a hunter who becomes a hider loses the map of his skill, and the frame of his side', async () => {
  // The team that hunts first.
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, camp: 2, roleId: 301 })
  const { match, seat } = battle
  const shown = () => [CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)!.getController('c1').selectedIndex, mapWindow().parent !== null]
  const playersOnMap = () => CombatApi.battleProxy.roles.filter(({ heroUid }) => minimap().points.find(heroUid)?.visible).length
  /** For each hider in sight: whether the mark of hiders is seen on him. */
  const marksInSight = () =>
    effectsOf(HIDER_MARK).flatMap(({ followComp, visibleComp }) => (followComp?.target?.visibleComp?.visible ? visibleComp.visible : []))
  await battle.until(() => seat.hero.roleType === RoleType.GHOST)
  await battle.wait(4000)
  expect(playersOnMap()).toBe(2)
  await battle.place(match.seats.find(({ camp }) => camp !== seat.camp)!.hero.pos)
  await battle.wait(500)
  expect(marksInSight()).toEqual([false, false])
  tap(battle, skillButton(battle, 2015))
  await battle.wait(400)
  expect(shown()).toEqual([1, true])

  // The round ends early when nobody is left to hunt.
  for (const { hero, camp } of match.seats) {
    if (camp === seat.camp) continue
    hero.timesRescued = LIFE.maxRescues
    match.life.setHp(hero, 0)
  }
  await battle.until(() => seat.hero.roleType === RoleType.HUMAN)
  await battle.wait(500)
  expect([shown(), playersOnMap(), marksInSight()]).toEqual([[0, false], 6, [true, true]])
  await battle.leave()
})
