import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { finger, tap } from '#battle/hud/controls/testing'
import { OpenMapType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { BattleMapMgr } from './BattleMapMgr'
import { MapFog } from './MapFog'
import type { MapSelectPosUI } from './MapSelectPosUI'
import { findTeleportTarget } from './teleportTarget'

const minimap = () => CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)!.mapComp
const marks = (item: string) => minimap().otherBox.children.filter((mark) => mark.packageItem?.name === item)

function openMapWindow(battle: TestBattle, type: OpenMapType): MapSelectPosUI {
  const window = CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI) ?? CombatApi.scope.own(createBattleUi<MapSelectPosUI>('MapSelectPosUI')!)
  battle.window!.contentPane!.addChild(window).fillScreen()
  window.showUI()
  window.setData(battle.window!.snapshot)
  window.type = type
  return window
}

it('the own point follows the hero and clears the fog, which is painted only then and comes back from storage', async () => {
  const battle = await enterBattle({ quiet: true })
  const { fog } = BattleMapMgr.instance
  const point = minimap().points.mine!
  await battle.wait(700)
  expect([point.visible, point.x, fog.isExplored(point.x, point.y)]).toEqual([true, battle.hero.positionComp.sceneX * minimap().curScaleX, true])

  const uploads = vi.spyOn(fog.frame.texture as DataTexture, 'update')
  fog.explore(224, 10)
  await battle.wait(1300)
  expect([fog.frame.texture instanceof DataTexture, uploads.mock.calls.length, fog.isExplored(0, 18)]).toEqual([true, 0, false])

  for (let cell = 0; cell < 15; cell++) fog.explore(8 * cell, 0)
  await battle.wait(700)
  const afterRestart = (battleId: string | number) => {
    GlobalValue.pointMap = undefined
    return CombatApi.scope.own(new MapFog(battleId)).isExplored(80, 0)
  }
  expect([afterRestart(CombatApi.battleProxy.battleID), afterRestart('another')]).toEqual([true, false])
  await battle.leave()
})

it('a tap signals once in a cooldown; pings of the own camp and warnings come and go', async () => {
  const battle = await enterBattle({ quiet: true })
  tap(battle, 'smallMapUI/mapComp')
  tap(battle, 'smallMapUI/mapComp')
  battle.push('BATTLE_BRO_MINIMAP', { index: 1, type: 1, camp: 99, x: 500, y: 500 })
  // Their digits are the same when they are written one after the other.
  for (const pos of [
    { x: 11, y: 1 },
    { x: 1, y: 11 },
  ])
    battle.push('BATTLE_BRO_MINIMAP_WARN', { pos, type: 1 })
  await battle.frames(6)
  const middle = expect.closeTo(CombatApi.sceneProxy.renderwidth / 2, -2)
  expect(battle.sent('broadcastMinimap')).toMatchObject([{ type: 3, camp: battle.hero.camp, x: middle }])
  const counts = () => ['MapSignalTipBlue', 'MapSignalTipRed', 'MapWarningTip'].map((item) => marks(item).length)
  expect(counts()).toEqual([1, 0, 2])
  await battle.wait(3200)
  expect([counts(), battle.sent('ping').length > 0]).toEqual([[0, 0, 0], true])

  tap(battle, 'smallMapUI/settingBtn')
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleSettingModule))
  ModuleMgr.closeModule(UIDefine.BattleSettingModule)
  await battle.leave()
})

it('the map window acts on a touch that ends inside it, and closes only for those who may close it', async () => {
  const battle = await enterBattle({ quiet: true })
  const window = openMapWindow(battle, OpenMapType.RED)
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
  expect(await staysAfter(() => tap(battle, 'container/mapComp'))).toBe(true)
  expect(battle.sent('broadcastMinimap')).toMatchObject([{ type: 1 }])

  window.hideOffOrOn(true)
  expect([await staysAfter(() => tap(battle, 'btnClose')), await staysAfter(() => window.hide(1234))]).toEqual([true, true])
  window.hideOffOrOn(false)
  expect(await staysAfter(() => tap(battle, 'btnClose'))).toBe(false)

  const wall = CombatApi.meshMap.hinders.find(({ lTop }) => lTop.x > 200 && lTop.y > 200)!
  const target = findTeleportTarget({ x: (wall.lTop.x + wall.rBottom.x) / 2, y: (wall.lTop.y + wall.rBottom.y) / 2 })!
  expect(CombatApi.meshMap.isReachableCirc(target.x, target.y, 1, 10)).toBe(true)
  await battle.leave()
})
