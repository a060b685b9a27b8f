/** Information about the phone and the app. In browsers, and when the app doesn't answer, the values are fixed. */
import { Config } from '#common/Config'
import { commonHooks } from '#common/commonHooks'
import { MainNotes } from '#common/define/MainNotes'
import { parseJson } from '#common/parseJson'
import { android, ios } from '#framework/host/calls'
import { MVCMgr } from '#framework/MVCMgr'
import { app } from '#platform/engine/App'
import { CommConfig } from '#tables/readers/CommConfig'

export interface AppVersion {
  /** Number of the build. */
  code: number
  name: string
}

export interface EquipmentInfo {
  PRODUCT: string
  MODEL: string
  SERIAL?: string
  BRAND?: string
}

export interface MemoryInfo {
  /** Bytes. */
  totalMem: number
}

/**
 * Only `level` is converted to a number by getBatteryStatusInfo; `scale` and `status` stay as the
 * app's JSON gives them.
 */
export interface BatteryInfo {
  level: number
  scale: number
  /** 1 while it charges. */
  status: number
}

export interface InstalledPackage {
  name: string
  package: string
}

/**
 * At most one of the two calls can answer, because android() and ios() give null on the other
 * system, so `??` picks the running one.
 */
export function getAppVersion(): AppVersion {
  const version = parseJson<AppVersion>(android('AppActivity', 'getVersion', 'text') ?? ios('ZKIOSPlugin', 'getVersionInfo', 'text'))
  // `code` is made a number because pingAsync compares it with a build number. Without an answer
  // the build counts as 1, which on Android is below the limit there and leads to the blocking
  // ping.
  return version ? { ...version, code: Number(version.code) } : { code: 1, name: '1.0' }
}

/** The version's name; Android only. */
export function getApkVersion(): string {
  return String(android('engine', 'getVersion', 'text') ?? '')
}

/**
 * Android without an answer gives empty names, browsers give a fixed phone, and iOS has a single
 * model text that fills both PRODUCT and MODEL.
 */
export function getEquipmentInfo(): EquipmentInfo {
  if (Config.isAndroid) return parseJson<EquipmentInfo>(android('AppActivity', 'getEquipmentInfo', 'text')) ?? { PRODUCT: '', MODEL: '' }
  if (!Config.isIOS) return { PRODUCT: 'VOG-AL1063', MODEL: 'VOG-AL1063', SERIAL: '000000' }
  const model = String(ios('ZKIOSPlugin', 'getDeviceVersion', 'text') ?? '')
  return { PRODUCT: model, MODEL: model, BRAND: 'apple' }
}

export function getPackageName(): string {
  return String(android('engine', 'getPackageName', 'text') ?? ios('ZKIOSPlugin', 'getPackageName', 'text') ?? '')
}

/**
 * iOS answers with a bare number of bytes, Android with JSON. A 0 or null from iOS falls through
 * to the Android call, which is null there.
 */
export function getMemoryInfo(): MemoryInfo | undefined {
  const bytes = ios('ZKIOSPlugin', 'getTotalMemorySize', 'float')
  return bytes ? { totalMem: Number(bytes) } : parseJson(android('AppActivity', 'getMemoryInfo', 'text'))
}

/** undefined if the phone doesn't tell, and in browsers. */
export function memoryInGib(): number | undefined {
  const memory = getMemoryInfo()
  // 4294967296 bytes give 4. A missing answer is passed on as undefined and not as 0, so callers
  // can tell the two apart.
  return memory && memory.totalMem / 1024 ** 3
}

/** An Android phone that should keep little in memory. */
export function hasLittleMemory(): boolean {
  return Config.compareAndroidOrIosMemory(Config.minAndroidMemory)
}

export function getBatteryStatusInfo(): BatteryInfo | undefined {
  const battery = parseJson<BatteryInfo>(android('AppActivity', 'getBatteryStatusInfo', 'text') ?? ios('ZKIOSPlugin', 'getBatteryStatusInfo', 'text'))
  return battery && { ...battery, level: Number(battery.level) }
}

/** The folder for captured pictures. */
export function getExternalFilesDir(): string {
  // Comes first because neither app call has an answer in a browser.
  if (app.isBrowser) return '/sdcard'
  return String(android('ShareModule', 'getExternalFilesDir', 'text') ?? ios('ZKToolFileTool', 'getDocumentsPath', 'text') ?? '')
}

/**
 * Android only: elsewhere android() hands null to the parser.
 */
export function getAppPackages(): InstalledPackage[] | undefined {
  return parseJson(android('AppActivity', 'getAppPackages', 'text'))
}

/** 1 if an app is installed that only exists on emulators. */
export function isEmulator(): 0 | 1 {
  const installed = getAppPackages()
  // Without a list nothing is known, and the device counts as a real phone.
  if (!installed) return 0
  const known: [name: string, id: string][] = CommConfig.inst.getTypeData('emuPackage')?.list ?? []
  // Name and package must match the same row of the table; a known name with another package
  // doesn't count.
  return installed.some((one) => known.some(([name, id]) => one.name === name && one.package === id)) ? 1 : 0
}

// Both hooks are filled when this file loads, so it must have been imported before they are used.
// Every `os` other than 'ios' gets the Android limit, and a missing setting gives 0.
commonHooks.memoryForMaxFrameRate = (os) => (os === 'ios' ? CommConfig.inst.minIosMemoryMaxFrame : CommConfig.inst.minAndroidMemoryMaxFrame) ?? 0
commonHooks.joystickModeChanged = () => MVCMgr.facade.sendNotification(MainNotes.JOYSTICK_MODE_CHANGE)
