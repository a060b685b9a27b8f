/*
 * Decides whether the profile shows a red dot, by comparing the player's current frames and
 * achievements with records of what was already seen. Those records are read from local storage on
 * demand and then held in `MVCMgr.inputCacheProxy`, whose contents take precedence over storage. A
 * damaged record counts as absent, so the dot is shown rather than lost, and the damage is logged.
 */
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { AchievementInfo } from '#models/vo/userRecords'
import { CMD } from '#net/CMD'
import { md5 } from '#platform/util/md5'
import { AchIdInfo, AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'

type Achievements = Partial<AchievementInfo>

/** Whether the profile has something that the player hasn't seen. The profile stores what it has shown, as JSON. */
export const PersonalRedDots = {
  hasNewDecoration(): boolean {
    const cache = MVCMgr.inputCacheProxy
    // The empty fallback is cached as well, so a missing or damaged entry is read and reported
    // only once.
    cache.PersonalDecorateNew ??= readStored('PersonalDecorateNew', 'decorateRedDot') ?? {}
    cache.PersonalDecorateFrameNew ??= readStored('PersonalDecorateFrameNew', 'decorateRedDot') ?? {}
    const seen = [cache.PersonalDecorateNew, cache.PersonalDecorateFrameNew]
    // A new frame keeps its dot until its id is in both records; being in one is not enough.
    return Object.entries(GlobalValue.userInfo.frames).some(([id, frame]) => frame.new && seen.some((marks) => !(id in marks)))
  },

  hasNewAchievement(): boolean {
    const { achievement } = GlobalValue.userInfo
    if (!achievement) return false
    const seen = seenAchievements()
    return hasLevelReward(achievement, seen?.level ?? 0) || hasNewLevel(achievement, seen)
  },

  /** Whether an update has raised an achievement that wasn't new before. */
  hasRaisedAchievement(before: Achievements | undefined, after: Achievements | undefined): boolean {
    const known = AchievementIDConfig.inst.getNewAchList(before)
    // Id and level are compared as a pair, so an achievement that was new at level 1 and is now
    // new at level 2 counts as raised.
    return AchievementIDConfig.inst.getNewAchList(after).some(({ data, lv }) => !known.some((old) => old.data.id === data.id && old.lv === lv))
  },
}

function seenAchievements(): Achievements | undefined {
  const cache = MVCMgr.inputCacheProxy
  if (!cache.PersonalAchievementInfo) {
    // Nothing is cached when storage has no usable record, so the next call reads it again.
    const seen = readStored<Achievements>('PersonalAchievementInfo', 'AchieveRedDot')
    // Level 0, because a reward keeps its dot until it is taken, also if the level was seen.
    if (seen) cache.PersonalAchievementInfo = { ...seen, level: 0 }
  }
  return cache.PersonalAchievementInfo
}

function hasLevelReward({ level, bonusInfo = { bonus: 0, bonusLevel: 0 } }: AchievementInfo, seenLevel: number): boolean {
  if (level <= seenLevel) return false
  // With level 5 and `bonus` 4 this is already true. With `bonus` 5 and `bonusLevel` 3, the table
  // decides: a row for level 4 or 5 must have a `bonusLevel` of its own.
  if (bonusInfo.bonus < level) return true
  return AchievementlevelUpExpConfig.inst.dicList.some((row) => row.level > bonusInfo.bonusLevel && row.level <= level && row.bonusLevel)
}

function hasNewLevel(achievement: AchievementInfo, seen: Achievements | undefined): boolean {
  // An achievement counts if it is new now and the seen record either lacks it or doesn't yet rate
  // it as new.
  return Object.keys(achievement.ach ?? {}).some((id) => isNewIn(achievement, id) && !(seen?.ach?.[Number(id)] && isNewIn(seen, id)))
}

function isNewIn(record: Achievements, id: string): boolean {
  const data = AchievementIDConfig.inst.getTypeData(id)
  if (!data) return false
  // A fresh object for each call, because `updateAchInfo` puts its result into it, from where
  // `isNew` is read.
  const info = Object.assign(new AchIdInfo(), { data })
  AchievementIDConfig.inst.updateAchInfo(record, info, true)
  return !!info.isNew
}

/** undefined if nothing is stored, or if it is damaged, which is reported. */
function readStored<T extends object>(name: string, reader: string): T | undefined {
  const text = LocalStorageMgr.instance.getLocalStorage(name)
  if (!text) return undefined
  try {
    const record: unknown = JSON.parse(text)
    // Valid JSON such as `5` or `null` is refused here, since callers look up keys in the result.
    if (typeof record === 'object' && record !== null) return record as T
    reportDamage(`UserProxy/${reader} ${name}:${text}`, 'no record')
  } catch (error) {
    reportDamage(`UserProxy/${reader} ${name}:${text}`, String(error))
  }
  return undefined
}

function reportDamage(message: string, error: string): void {
  console.error(message)
  // The digest covers the error text alone, without the entry's name. Two entries that fail with
  // 'no record' therefore send one log to the server, while the console gets both.
  const digest = md5(error)
  if (GlobalValue.errDic[digest]) return
  GlobalValue.errDic[digest] = true
  CMD.instance.clientErrorLog(ClientLogEnum.JS_ERROR, `${message}  error:${JSON.stringify(error)}`)
}
