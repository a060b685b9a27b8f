import { above } from '#common/above'
import { commonHooks } from '#common/commonHooks'
import { AntiAlias, FrameRate, LikeSound } from '#common/define/Enums'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { app } from '#platform/engine/App'
import { storage } from '#platform/engine/storage'
import { CommConfig } from '#tables/readers/CommConfig'

type Id = string | number

const ENGINE_RATES: Record<string, number> = { [FrameRate.FRAME_30]: 30, [FrameRate.FRAME_60]: 59 }
const SHOWN = 'prompt'

function deviceNumber(key: string, absent = 0): number {
  return Number(storage.getItem(key) || absent)
}

function keepOnDevice(key: string, value: Id | boolean): void {
  storage.setItem(key, String(typeof value === 'boolean' ? Number(value) : value))
}

/** What the client remembers on this device, for the signed-in player or for everybody who plays on it. */
export class LocalStorageMgr {
  private static _instance: LocalStorageMgr | undefined

  /** Values of the player that are read in every frame; null: nothing is stored. One map is enough, because signing out restarts the client. */
  private readonly kept = new Map<string, string | null>()

  static get instance(): LocalStorageMgr {
    LocalStorageMgr._instance ??= new LocalStorageMgr()
    return LocalStorageMgr._instance
  }

  // --- any value of the player, from the login on

  setLocalStorage(name: string, value: Id): void {
    storage.setItem(GlobalValue.userInfo.uid + name, String(value))
    this.kept.delete(name)
  }

  getLocalStorage(name: string): string | null {
    return storage.getItem(GlobalValue.userInfo.uid + name)
  }

  private recall(name: string): string | null {
    // Before the login everybody gets the defaults, which must not be kept as the player's values.
    if (!GlobalValue.userInfo?.uid) return null
    if (!this.kept.has(name)) this.kept.set(name, this.getLocalStorage(name))
    return this.kept.get(name) ?? null
  }

  /** The value holds for this run even when the device refuses to store it. */
  private keep(name: string, value: string): void {
    this.setLocalStorage(name, value)
    this.kept.set(name, value)
  }

  // --- preferences

  setFrameRateLocalStorage(rate: FrameRate): void {
    this.keep('WispframeRate', rate)
    if (ENGINE_RATES[rate]) app.setFrameRate(ENGINE_RATES[rate])
  }

  /** true: 60 frames. */
  getFrameRateLocalStorage(): boolean {
    return this.recall('WispframeRate') === FrameRate.FRAME_60
  }

  /** Whether a rate is stored at all. */
  getFirstFrameRateLocalStorage(): boolean {
    return Boolean(this.getLocalStorage('WispframeRate'))
  }

  /** Gives the engine the stored rate. */
  setInitFrameRate(): void {
    this.setFrameRateLocalStorage(this.getFrameRateLocalStorage() ? FrameRate.FRAME_60 : FrameRate.FRAME_30)
  }

  setJoystickMode(mode: string): void {
    this.keep('joystickMode', mode)
  }

  getJoystickMode(): string {
    return this.recall('joystickMode') || MyJoystickMode.Normal
  }

  setLikeSound(value: LikeSound): void {
    this.keep('likeSound', value)
  }

  getLikeSound(): LikeSound {
    return (this.recall('likeSound') as LikeSound | null) || LikeSound.OPEN
  }

  setAntiAliasEnabled(on: boolean): void {
    this.keep('antiAlias', on ? AntiAlias.HIGHT : AntiAlias.LOW)
  }

  getAntiAliasEnabled(): boolean {
    return this.recall('antiAlias') === AntiAlias.HIGHT
  }

  /** Whether a choice is stored at all. */
  getFirstAntiAliasLocalStorage(): boolean {
    return Boolean(this.getLocalStorage('antiAlias'))
  }

  setInitAntiAliasLocalStorage(): void {
    const stored = this.getLocalStorage('antiAlias')
    if (stored === AntiAlias.HIGHT || stored === AntiAlias.LOW) this.keep('antiAlias', stored)
  }

  // --- prompts that a battle shows once; `subject` is the battle's id, followed by the skill or the item

  setSkillPrompt(subject: Id): void {
    this.markShown(`${subject}skillPrompt`)
  }

  getSkillPrompt(subject: Id): boolean {
    return this.wasShown(`${subject}skillPrompt`)
  }

  setItemPrompt(subject: Id): void {
    this.markShown(`${subject}ItemPrompt`)
  }

  getItemPrompt(subject: Id): boolean {
    return this.wasShown(`${subject}ItemPrompt`)
  }

  setRunPrompt(subject: Id): void {
    this.markShown(`${subject}RunPrompt`)
  }

  getRunPrompt(subject: Id): boolean {
    return this.wasShown(`${subject}RunPrompt`)
  }

  setOpenBoxPrompt(subject: Id): void {
    this.markShown(`${subject}openBox`)
  }

  getOpenBoxPrompt(subject: Id): boolean {
    return this.wasShown(`${subject}openBox`)
  }

  private wasShown(name: string): boolean {
    return this.recall(name) === SHOWN
  }

  private markShown(name: string): void {
    if (!this.wasShown(name)) this.keep(name, SHOWN)
  }

  /** Counts one more showing. */
  setRunGuide(guideId: Id): void {
    this.keep(`${guideId}RunGuide`, String(this.getRunGuideTimes(guideId) + 1))
  }

  getRunGuideTimes(guideId: Id): number {
    return Number(this.recall(`${guideId}RunGuide`)) || 0
  }

  // --- what the player has done

  addUseItemLog(itemId: Id): void {
    this.setLocalStorage('useItemLog', JSON.stringify({ ...this.usedItems(), [itemId]: 1 }))
  }

  /** 1 for an item that has been used. */
  getUseItemLog(itemId: Id): number | undefined {
    const used = this.usedItems()
    return used ? used[itemId] : 0
  }

  private usedItems(): Record<Id, number> | undefined {
    return parseJson(this.getLocalStorage('useItemLog'))
  }

  /** Only the fog of the last battle is kept. */
  setMapFog(battleId: Id, fog: readonly unknown[]): void {
    this.setLocalStorage('mapFog', JSON.stringify({ battleId, fog }))
  }

  getMapFog<Spot = unknown>(battleId: Id): Spot[] {
    const stored = parseJson<{ battleId: Id; fog: Spot[] }>(this.getLocalStorage('mapFog'))
    return stored?.battleId === battleId ? stored.fog : []
  }

  get dontShowMouseRightBtnDropItemTip(): boolean {
    return this.getLocalStorage('dontShowMouseRightBtnDropItemTip') === '1'
  }

  set dontShowMouseRightBtnDropItemTip(on: boolean) {
    this.setLocalStorage('dontShowMouseRightBtnDropItemTip', Number(on))
  }

  /** The season in which it was. */
  get roomSeasonRewardEntranceClicked(): number {
    return Number(this.getLocalStorage('roomSeasonRewardEntranceClicked'))
  }

  set roomSeasonRewardEntranceClicked(seasonId: number) {
    this.setLocalStorage('roomSeasonRewardEntranceClicked', seasonId)
  }

  get activity34TodayEmoney(): number {
    return Number(this.getLocalStorage('activity34TodayEmoney') || -1)
  }

  set activity34TodayEmoney(amount: number) {
    this.setLocalStorage('activity34TodayEmoney', amount)
  }

  // --- the device

  getCompatibilityEnabled(): boolean {
    return deviceNumber('compatibility') === 1
  }

  setCompatibilityEnabled(on: boolean): void {
    keepOnDevice('compatibility', on)
  }

  addLoginCount(): void {
    keepOnDevice('loginCount', this.getLoginCount() + 1)
  }

  getLoginCount(): number {
    return deviceNumber('loginCount')
  }

  setLastRoleType(roleType: number): void {
    keepOnDevice('lastRoleType', roleType)
  }

  getLastRoleType(): number {
    return deviceNumber('lastRoleType', 1)
  }

  get isDebugOnUI(): boolean {
    return deviceNumber('isDebugOnUI', 1) === 1
  }

  set isDebugOnUI(on: boolean) {
    keepOnDevice('isDebugOnUI', on)
  }

  get isDebugScreenPadding(): boolean {
    return deviceNumber('debugScreenPadding') === 1
  }

  set isDebugScreenPadding(on: boolean) {
    keepOnDevice('debugScreenPadding', on)
  }

  get debugScreenPaddingWidth(): number {
    return deviceNumber('debugScreenPaddingWidth')
  }

  set debugScreenPaddingWidth(width: number) {
    keepOnDevice('debugScreenPaddingWidth', width)
  }

  get loginTime(): number {
    return deviceNumber('loginTime')
  }

  set loginTime(time: number) {
    keepOnDevice('loginTime', time)
  }

  get oldStrategyCount(): number {
    return deviceNumber('oldStrategyCount')
  }

  set oldStrategyCount(count: number) {
    keepOnDevice('oldStrategyCount', count)
  }

  /** ms */
  get lastHideRecordTime(): number {
    return deviceNumber('lastHideRecordTime')
  }

  set lastHideRecordTime(time: number) {
    keepOnDevice('lastHideRecordTime', time)
  }
}

commonHooks.fineShadowMapScale = () => (LocalStorageMgr.instance.getAntiAliasEnabled() ? CommConfig.inst.shadowMapScale : undefined)

declare module '#common/above' {
  interface Above {
    LocalStorageMgr: typeof LocalStorageMgr
  }
}
above.LocalStorageMgr = LocalStorageMgr
