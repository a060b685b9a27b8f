/** Which news of the profile the player has seen. Stored on the device; the red dot at the lobby's avatar reads it too. */

import type { FrameType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { PersonalRedDots } from '#models/PersonalRedDots'
import { DECORATION_KINDS } from '#modules/PersonalSet/decorations/frameInfo'
import { FrameConfig } from '#tables/readers/FrameConfig'

type SeenMap = 'PersonalDecorateNew' | 'PersonalDecorateFrameNew'

function newDecorations(): number[] {
  return Object.entries(GlobalValue.userInfo.frames).flatMap(([id, record]) => (record.new ? Number(id) : []))
}

function kindOf(id: number): FrameType | undefined {
  return FrameConfig.inst.getTypeData(id, false)?.type
}

function readSeen(name: SeenMap): Record<number, boolean> {
  // Called for its side effect: the first time, it reads both maps from the device.
  PersonalRedDots.hasNewDecoration()
  return MVCMgr.inputCacheProxy[name] ?? {}
}

function storeSeen(name: SeenMap, ids: readonly number[]): void {
  const marks = Object.fromEntries(ids.map((id) => [id, true]))
  MVCMgr.inputCacheProxy[name] = marks
  LocalStorageMgr.instance.setLocalStorage(name, JSON.stringify(marks))
}

/** The kinds whose own tab has news, and whether the tab of all decorations has. */
export function unseenDecorations(): { kinds: Set<FrameType | undefined>; isUnseen: boolean } {
  const [byKind, atAll] = [readSeen('PersonalDecorateFrameNew'), readSeen('PersonalDecorateNew')]
  const ids = newDecorations()
  const kinds = ids.filter((id) => !byKind[id]).map(kindOf)
  return { kinds: new Set(kinds.filter((kind) => kind && kind in DECORATION_KINDS)), isUnseen: ids.some((id) => !atAll[id]) }
}

export function acknowledgeDecorations(): void {
  storeSeen('PersonalDecorateNew', newDecorations())
}

export function acknowledgeKind(kind: FrameType): void {
  const before = Object.keys(readSeen('PersonalDecorateFrameNew')).map(Number)
  storeSeen('PersonalDecorateFrameNew', [...before, ...newDecorations().filter((id) => kindOf(id) === kind)])
}

export function acknowledgeAchievements(): void {
  const { achievement } = GlobalValue.userInfo
  MVCMgr.inputCacheProxy.PersonalAchievementInfo = achievement && ObjUtil.deepCopy(achievement)
  LocalStorageMgr.instance.setLocalStorage('PersonalAchievementInfo', achievement ? JSON.stringify(achievement) : '')
}
