/*
 * Checks the player's stored values, and the display and control settings built on them, against a
 * headless platform whose storage is filled in advance. The two managers are made once and shared,
 * so state passes from test to test. The first test logs in as 'u7', and the later ones rely on
 * keys that begin with that uid, so their order matters.
 */
import { expect, it, vi } from 'vitest'
import { Config } from '#common/Config'
import { FrameRate, RenderQuailty } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { storedHooks } from '#framework/stored/storedHooks'
import type { UserInfo } from '#models/vo/UserInfo'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { storage } from '#platform/engine/storage'
import { headlessPorts } from '#platform/headless/index'
import { CommConfig } from '#tables/readers/CommConfig'

/**
 * '{broken' can't be parsed at all, while 'null' parses but gives no list.
 */
const ports = headlessPorts({ storage: { u7u7_0RunGuide: '2', u7antiAlias: 'antiAlias_height', u7useItemLog: '{broken', u7mapFog: 'null' } })
registerScene('empty', () => {})
app.boot(ports, 'empty')
const constants: Record<string, number> = { wheelSideMaxDic: 200, skillSideMaxDic: 60, shadowMapScale: 75 }
vi.spyOn(CommConfig.inst, 'getTypeData').mockImplementation((id) => ({ dataValue: constants[String(id)] }) as never)

const stored = LocalStorageMgr.instance
const settings = SettingsMgr.inst

it('returns defaults before the login and doesn’t store them for the player', () => {
  expect([stored.getFrameRateLocalStorage(), stored.getJoystickMode(), stored.getLikeSound(), Config.shadowMapScale]).toEqual([false, 'Normal', 'open', 0.15])
  expect([stored.isDebugOnUI, stored.getLastRoleType(), stored.getLoginCount()]).toEqual([true, 1, 0])
  GlobalValue.userInfo = { uid: 'u7' } as UserInfo
  // -1 means that nothing is stored, which keeps it apart from a stored 0, as the next test shows.
  expect([Config.shadowMapScale, stored.activity34TodayEmoney]).toEqual([0.75, -1])
})

it('stores the player’s values with his uid and the device’s without it', () => {
  const setRate = vi.spyOn(app, 'setFrameRate')
  stored.setInitFrameRate()
  stored.setFrameRateLocalStorage(FrameRate.FRAME_60)
  stored.setRunGuide('u7_0')
  stored.addLoginCount()
  stored.isDebugOnUI = false
  stored.activity34TodayEmoney = 0
  // With no rate stored the engine gets 30; the choice of 60 asks it for 59.
  expect(setRate.mock.calls).toEqual([[30], [59]])
  // The guide's count goes on from the '2' that was in storage.
  expect(['u7WispframeRate', 'u7u7_0RunGuide', 'loginCount', 'isDebugOnUI'].map(storage.getItem)).toEqual(['frame_60_test', '3', '1', '0'])
  expect([stored.getFrameRateLocalStorage(), stored.isDebugOnUI, stored.activity34TodayEmoney]).toEqual([true, false, 0])
})

it('reads and writes the mark of a shown prompt only once', () => {
  const reads = vi.spyOn(ports.storage, 'getItem')
  const writes = vi.spyOn(ports.storage, 'setItem')
  // A missing mark is remembered too, so the second call doesn't reach the storage.
  expect([stored.getSkillPrompt('b1'), stored.getSkillPrompt('b1')]).toEqual([false, false])
  stored.setSkillPrompt('b1')
  stored.setSkillPrompt('b1')
  expect(stored.getSkillPrompt('b1')).toBe(true)
  expect([reads.mock.calls, writes.mock.calls]).toEqual([[['u7b1skillPrompt']], [['u7b1skillPrompt', 'prompt']]])
})

it('reads damaged records as empty, and keeps one battle’s fog', () => {
  expect([stored.getUseItemLog(5), stored.getMapFog('a')]).toEqual([0, []])
  stored.addUseItemLog(5)
  stored.setMapFog('a', [1])
  stored.setMapFog('b', [2])
  // Item 6 gives undefined rather than 0, because the log is now a readable record without it.
  expect([stored.getUseItemLog(5), stored.getUseItemLog(6), stored.getMapFog('a'), stored.getMapFog('b')]).toEqual([1, undefined, [], [2]])
})

it('gives a new player the quality that fits his device, and keeps his choices', () => {
  // Must be set before `init`, which picks a quality when none is stored.
  ports.facts.isMobile = true
  settings.init()
  expect([Config.useNormalMap, Config.useWeatherEffect, storage.getItem('u7WheelSideDistance'), settings.sceneScaleValue]).toEqual([false, true, '50', 100])
  settings.setRenderQuailty(RenderQuailty.LOW)
  settings.setSkillSideDistance(0, true)
  // Not stored, so the later instance reads the 50 that `init` wrote and its joystick offset is 0,
  // not 200.
  settings.setWheelSideDistance(100)
  settings.setOpenWanSpeed(true)
  const later = new SettingsMgr()
  later.init()
  expect([Config.useWeatherEffect, later.skillSideDic, later.wheelSideDic, later.isOpenWanSpeed]).toEqual([false, 0, 0, true])
})

// At 45 the scale is 110 + round(5.5) = 116 per cent. Read back, that gives 40, because whole per
// cents lie ten slider steps apart. The joystick moves by -5 / 50 × 135 = -13.5.
it.each([
  [0, 1.2, 0, -135, 0, -90],
  [45, 1.16, 40, -13.5, 81, -9],
  [50, 1.15, 50, 0, 90, 0],
  [100, 1.1, 100, 200, 150, 60],
])('turns sliders at %i into scale and distances', (slider, scale, sliderAgain, wheel, skill, drop) => {
  const viewport = vi.spyOn(storedHooks, 'setBasicScale')
  // Has to be stored, because `sceneScaleValue` reads the storage, while the distances come from
  // fields.
  settings.setSceneScaleValue(slider, true)
  settings.setWheelSideDistance(slider)
  settings.setSkillSideDistance(slider)
  expect(viewport).toHaveBeenLastCalledWith(scale)
  expect([settings.sceneScaleValue, settings.wheelSideDic, settings.skillSideDic, settings.dropSideDic]).toEqual([sliderAgain, wheel, skill, drop])
})
