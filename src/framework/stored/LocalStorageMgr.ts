/*
 * Stores settings, one-time hints and small records as strings, under keys of two kinds. Those of
 * the signed-in player start with the uid and need `GlobalValue.userInfo`; those of the device are
 * plain names and work without a login. Some of the player's values also pass through a cache in
 * memory, which has to agree with the storage after each write. On loading, the module also hands
 * the class to `above` and fills in a hook for the shadow map's scale.
 */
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

/**
 * Maps the stored choice to the rate that the engine gets. A choice without an entry is stored but
 * leaves the engine as it is.
 */
const ENGINE_RATES: Record<string, number> = { [FrameRate.FRAME_30]: 30, [FrameRate.FRAME_60]: 59 }
const SHOWN_MARK = 'prompt'

/**
 * The default replaces a missing or empty value only. A stored "0" is a non-empty string and thus
 * stays 0, even where the default is 1.
 */
function readNumber(key: string, defaultValue = 0): number {
  return Number(storage.getItem(key) || defaultValue)
}

/**
 * Booleans become "1" or "0", which is why the getters of switches compare `readNumber` with 1.
 */
function writeValue(key: string, value: Id | boolean): void {
  storage.setItem(key, String(typeof value === 'boolean' ? Number(value) : value))
}

/** What is stored on the device, either for the signed-in player or for all of its players. */
export class LocalStorageMgr {
  private static _instance: LocalStorageMgr | undefined

  /** Values of the player that may be read in every frame; null: nothing is stored. It is never cleared, because signing out restarts the client. */
  private readonly cachedValues = new Map<string, string | null>()

  static get instance(): LocalStorageMgr {
    LocalStorageMgr._instance ??= new LocalStorageMgr()
    return LocalStorageMgr._instance
  }

  // --- any value of the signed-in player

  setLocalStorage(name: string, value: Id): void {
    // The uid and the name are joined without a separator: uid 17 and "mapFog" give "17mapFog".
    storage.setItem(GlobalValue.userInfo.uid + name, String(value))
    // Drops the old copy, so that the next cached read takes the new value from the storage.
    this.cachedValues.delete(name)
  }

  getLocalStorage(name: string): string | null {
    return storage.getItem(GlobalValue.userInfo.uid + name)
  }

  private readCached(name: string): string | null {
    // Before the login there are only defaults, which must not be cached as the player's values.
    if (!GlobalValue.userInfo?.uid) return null
    // Asks `has` and not for the value, because null is a valid entry: a name with nothing stored
    // is looked up once and not in every frame.
    if (!this.cachedValues.has(name)) this.cachedValues.set(name, this.getLocalStorage(name))
    return this.cachedValues.get(name) ?? null
  }

  /** For values that are read often. */
  private writeCached(name: string, value: string): void {
    // The order matters: `setLocalStorage` removes the cached entry, so the new one has to be set
    // after it.
    this.setLocalStorage(name, value)
    this.cachedValues.set(name, value)
  }

  // --- preferences

  setFrameRateLocalStorage(rate: FrameRate): void {
    this.writeCached('WispframeRate', rate)
    if (ENGINE_RATES[rate]) app.setFrameRate(ENGINE_RATES[rate])
  }

  /** true: 60 frames. */
  getFrameRateLocalStorage(): boolean {
    // With nothing stored, or before the login, this is false, which means 30 frames.
    return this.readCached('WispframeRate') === FrameRate.FRAME_60
  }

  /** Whether the player has chosen a rate. */
  getFirstFrameRateLocalStorage(): boolean {
    return Boolean(this.getLocalStorage('WispframeRate'))
  }

  /** Sets the engine to the stored rate. */
  setInitFrameRate(): void {
    // This also writes: a player who hasn't chosen gets FRAME_30 stored.
    // `getFirstFrameRateLocalStorage` therefore tells about a choice only when it is asked before
    // this call.
    this.setFrameRateLocalStorage(this.getFrameRateLocalStorage() ? FrameRate.FRAME_60 : FrameRate.FRAME_30)
  }

  setJoystickMode(mode: string): void {
    this.writeCached('joystickMode', mode)
  }

  getJoystickMode(): string {
    return this.readCached('joystickMode') || MyJoystickMode.Normal
  }

  setLikeSound(value: LikeSound): void {
    this.writeCached('likeSound', value)
  }

  getLikeSound(): LikeSound {
    return (this.readCached('likeSound') as LikeSound | null) || LikeSound.OPEN
  }

  setAntiAliasEnabled(on: boolean): void {
    this.writeCached('antiAlias', on ? AntiAlias.HIGHT : AntiAlias.LOW)
  }

  getAntiAliasEnabled(): boolean {
    return this.readCached('antiAlias') === AntiAlias.HIGHT
  }

  /** Whether the player has made a choice. */
  getFirstAntiAliasLocalStorage(): boolean {
    return Boolean(this.getLocalStorage('antiAlias'))
  }

  setInitAntiAliasLocalStorage(): void {
    const stored = this.getLocalStorage('antiAlias')
    // Only a known value is written back, which puts it into the cache. With nothing stored,
    // nothing is written, so `getFirstAntiAliasLocalStorage` stays false.
    if (stored === AntiAlias.HIGHT || stored === AntiAlias.LOW) this.writeCached('antiAlias', stored)
  }

  // --- hints that a battle shows once; `subject` is the battle's id, followed by that of the skill or item

  setSkillPrompt(subject: Id): void {
    // The suffix keeps the kinds of hints apart: subject 305 gives "305skillPrompt" here and
    // "305ItemPrompt" for an item. Setter and getter must build the same name.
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
    return this.readCached(name) === SHOWN_MARK
  }

  private markShown(name: string): void {
    // A hint that is already marked isn't written again, so repeated calls cost only a cached
    // read.
    if (!this.wasShown(name)) this.writeCached(name, SHOWN_MARK)
  }

  /** Counts one more showing. */
  setRunGuide(guideId: Id): void {
    // With nothing stored the count is 0, so the first call stores "1" and the second "2".
    this.writeCached(`${guideId}RunGuide`, String(this.getRunGuideTimes(guideId) + 1))
  }

  getRunGuideTimes(guideId: Id): number {
    return Number(this.readCached(`${guideId}RunGuide`)) || 0
  }

  // --- what the player has done

  addUseItemLog(itemId: Id): void {
    // Spreading undefined adds nothing, so the first item needs no special case. With `{"12":1}`
    // stored, adding 15 gives `{"12":1,"15":1}`.
    this.setLocalStorage('useItemLog', JSON.stringify({ ...this.usedItems(), [itemId]: 1 }))
  }

  /** 1 for an item that has been used. */
  getUseItemLog(itemId: Id): number | undefined {
    const used = this.usedItems()
    // Without any log the result is 0, and for an item that the log lacks it is undefined. Callers
    // should test for truthiness.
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
    // The comparison is strict, and JSON keeps numbers and strings apart: fog stored for battle 7
    // isn't found for "7". Another battle's fog counts as none.
    return stored?.battleId === battleId ? stored.fog : []
  }

  get dontShowMouseRightBtnDropItemTip(): boolean {
    return this.getLocalStorage('dontShowMouseRightBtnDropItemTip') === '1'
  }

  set dontShowMouseRightBtnDropItemTip(on: boolean) {
    this.setLocalStorage('dontShowMouseRightBtnDropItemTip', Number(on))
  }

  /** The season in which it was clicked last. */
  get roomSeasonRewardEntranceClicked(): number {
    // With nothing stored, `Number(null)` gives 0.
    return Number(this.getLocalStorage('roomSeasonRewardEntranceClicked'))
  }

  set roomSeasonRewardEntranceClicked(seasonId: number) {
    this.setLocalStorage('roomSeasonRewardEntranceClicked', seasonId)
  }

  get activity34TodayEmoney(): number {
    // -1 means that no amount is stored. A stored "0" is a non-empty string and comes back as 0,
    // so the two can be told apart.
    return Number(this.getLocalStorage('activity34TodayEmoney') || -1)
  }

  set activity34TodayEmoney(amount: number) {
    this.setLocalStorage('activity34TodayEmoney', amount)
  }

  // --- the device

  getCompatibilityEnabled(): boolean {
    return readNumber('compatibility') === 1
  }

  setCompatibilityEnabled(on: boolean): void {
    writeValue('compatibility', on)
  }

  addLoginCount(): void {
    writeValue('loginCount', this.getLoginCount() + 1)
  }

  getLoginCount(): number {
    return readNumber('loginCount')
  }

  setLastRoleType(roleType: number): void {
    writeValue('lastRoleType', roleType)
  }

  getLastRoleType(): number {
    return readNumber('lastRoleType', 1)
  }

  get isDebugOnUI(): boolean {
    // On by default: only a stored value other than 1 turns it off.
    return readNumber('isDebugOnUI', 1) === 1
  }

  set isDebugOnUI(on: boolean) {
    writeValue('isDebugOnUI', on)
  }

  get isDebugScreenPadding(): boolean {
    return readNumber('debugScreenPadding') === 1
  }

  set isDebugScreenPadding(on: boolean) {
    writeValue('debugScreenPadding', on)
  }

  get debugScreenPaddingWidth(): number {
    return readNumber('debugScreenPaddingWidth')
  }

  set debugScreenPaddingWidth(width: number) {
    writeValue('debugScreenPaddingWidth', width)
  }

  get loginTime(): number {
    return readNumber('loginTime')
  }

  set loginTime(time: number) {
    writeValue('loginTime', time)
  }

  get oldStrategyCount(): number {
    return readNumber('oldStrategyCount')
  }

  set oldStrategyCount(count: number) {
    writeValue('oldStrategyCount', count)
  }

  /** ms */
  get lastHideRecordTime(): number {
    return readNumber('lastHideRecordTime')
  }

  set lastHideRecordTime(time: number) {
    writeValue('lastHideRecordTime', time)
  }
}

// The setting and the table are read at each call, not while this module loads. Before the login
// the setting counts as off, so the result is undefined.
commonHooks.fineShadowMapScale = () => (LocalStorageMgr.instance.getAntiAliasEnabled() ? CommConfig.inst.shadowMapScale : undefined)

/**
 * Adds the member to the type of `above`, without which the assignment below wouldn't compile.
 */
declare module '#common/above' {
  interface Above {
    LocalStorageMgr: typeof LocalStorageMgr
  }
}
above.LocalStorageMgr = LocalStorageMgr
