/*
 * Checks how channel, server platform, network number, render scale and notch width follow from
 * the device's facts, the host's answers, published globals and storage. The client boots once,
 * with one `ports` object and one `FakeHost`. The tests change these in place and read the static
 * classes again.
 */
import { beforeEach, expect, it } from 'vitest'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { commonHooks } from '#common/commonHooks'
import { SelectServerPlatformType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { app, NetworkType } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { FakeHost } from '#platform/headless/FakeHost'
import { headlessPorts } from '#platform/headless/index'
import { globals } from '#platform/util/globals'

registerScene('empty', () => {})
const host = new FakeHost()
const ports = headlessPorts({ host })
app.boot(ports, 'empty')

// The facts are assigned into the existing object because the booted client holds that one. Screen
// size, storage and `ChannelFun.getPid` aren't put back, so what a test does to them lasts for the
// tests after it.
beforeEach(() => {
  Object.assign(ports.facts, { isNative: false, isMobile: false, os: 'other' })
  Object.assign(Config, { channel: Channel.H5, sdkType: SDK_TYPE.CHE_SHI })
  for (const name of ['channel', 'sdkType', 'OpenTarnApi']) globals.remove(name)
})

it.each([
  ['a browser', {}, 0, [Channel.H5, SDK_TYPE.CHE_SHI, undefined]],
  ['a page with a channel of its own', {}, 5, [Channel.KESTH5, SDK_TYPE.CHE_SHI, undefined]],
  ['Android asks its host', { isNative: true, os: 'android' }, 0, [Channel.REVODE, SDK_TYPE.QUILLO, Channel.REVODE]],
  ['iOS', { isNative: true, os: 'ios' }, 0, [Channel.VADOVAVAVOD, SDK_TYPE.LUMOBOXIOS, Channel.VADOVAVAVOD]],
  ['a browser on iOS', { os: 'ios' }, 0, [Channel.H5, SDK_TYPE.CHE_SHI, Channel.VADOVAVAVOD]],
])('decides the channel: %s', (_name, facts, offered, expected) => {
  Object.assign(ports.facts, facts)
  // The host has these answers in every case, yet they show in the Android row alone; iOS has
  // values of its own.
  host.answer('ChannelSDK', 'getChannel', Channel.REVODE).answer('ChannelSDK', 'getSdkType', SDK_TYPE.QUILLO)
  globals.publish('channel', offered)
  Config.initConfig()
  // The third value goes by the system: a browser on iOS has H5 as its `Config.channel`, but
  // `getChannel` gives VADOVAVAVOD.
  expect([Config.channel, Config.sdkType, Config.getChannel()]).toEqual(expected)
})

it('the server platform can only be chosen in the phone app, when this is allowed', () => {
  Config.serverPlatformTypeOpened = true
  Config.serverPlatformType = SelectServerPlatformType.Android
  // The choice is kept although it reads as None here; it shows as soon as the facts say native
  // Android, without being assigned again.
  expect(Config.serverPlatformType).toBe(SelectServerPlatformType.None)
  Object.assign(ports.facts, { isNative: true, os: 'android' })
  expect(Config.serverPlatformType).toBe(SelectServerPlatformType.Android)
})

it.each([
  ['android', true],
  ['windows', false],
] as const)('the partner’s web platform turns phones away, but no Windows tablet: %s', (os, isPhone) => {
  ChannelFun.getPid = () => '3'
  // Both systems count as mobile here, so `os` alone makes the difference.
  Object.assign(ports.facts, { os, isMobile: true })
  expect(GlobalValue.isPhoneWeb).toBe(isPhone)
})

it('the network type has the number that the statistics expect', () => {
  expect(GlobalValue.getNetworkType4Collection()).toBe(3)
  Object.assign(ports.facts, { isMobile: true })
  expect(GlobalValue.getNetworkType4Collection()).toBe(NetworkType.LAN)
})

it('the render scale is only computed again after a resize', () => {
  expect(GlobalValue.renderScale).toBe(1)
  ports.screen.resize(2560, 1440)
  // Still the value from before the resize, because the getter keeps its result until the flag is
  // set.
  expect(GlobalValue.renderScale).toBe(1)
  GlobalValue.renderScaleDirty = true
  expect(GlobalValue.renderScale).toBe(2)
})

it('the notch of an Android phone stays free, with its width from the table or from the app', () => {
  Object.assign(ports.facts, { isNative: true, isMobile: true, os: 'android' })
  globals.publish('OpenTarnApi', { getEquipmentInfo: () => ({ MODEL: 'VOG' }) })
  host.answer('NotchModule', 'getPaddingHeight', 20).answer('NotchModule', 'getNotchHeight', 35)
  commonHooks.notchHeight = (model) => (model === 'VOG' ? 80 : 0)
  GlobalValue.updateScreenPaddingWidth()
  // The table's 80 less the host's padding of 20.
  expect(GlobalValue.screenPaddingWidth).toBe(60)
  commonHooks.notchHeight = () => 0
  GlobalValue.updateScreenPaddingWidth()
  // With 0 from the table, the host's own notch height is taken as it is, with no padding
  // subtracted.
  expect(GlobalValue.screenPaddingWidth).toBe(35)
  // The tester's flag is looked at before the safe area and the notch, so 44 wins over the 35 that
  // the host would still give.
  ports.storage.setItem('debugScreenPadding', '1')
  ports.storage.setItem('debugScreenPaddingWidth', '44')
  GlobalValue.updateScreenPaddingWidth()
  expect(GlobalValue.screenPaddingWidth).toBe(44)
})
