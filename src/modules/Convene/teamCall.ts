/*
 * Works out what a team call may say and remembers the minimum grade. callerOf turns the room into
 * a title, a display type and a side; the display type then selects the star table in ownGrade and
 * gradeOptions and the storage keys.
 */
import { DISPLAY_TYPE, GameModeID, GradeSubType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { DanModel } from '#models/DanModel'
import type { RoomProxy } from '#models/RoomProxy'
import type { StarInfo } from '#models/vo/StarInfo'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import type { ConveneGradeTypeData } from '#tables/readers/ConveneGradeConfig'
import { calledTeam, ownTeam } from '#widgets/features/social/invitationTexts'

/** What a team call says about its room and its sender. */
export interface Caller {
  title: string
  displayType: DISPLAY_TYPE
  /** The side whose grade and role the sender may show. */
  side: RoleType
}

export interface GradeOption {
  row: BaseStarTypeData
  title: string
}

/**
 * Battle types with a fixed title and side, whatever the room's mode and camp are.
 */
const OWN_TITLES: Record<number, Caller | undefined> = {
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: { title: calledTeam({ mode: GameModeID.battleground }), displayType: DISPLAY_TYPE.free, side: RoleType.HUMAN },
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: { title: calledTeam({ mode: GameModeID.hunting }), displayType: DISPLAY_TYPE.free, side: RoleType.GHOST },
}

export function callerOf({ battleType, mode, camp, clientData }: RoomProxy): Caller {
  // Every camp other than HUMAN counts as the ghost side.
  const side = camp === RoleType.HUMAN ? RoleType.HUMAN : RoleType.GHOST
  const title = ownTeam({ mode, camp, activityID: clientData?.activityID })
  return OWN_TITLES[battleType] ?? { title, side, displayType: mode === GameModeID.free ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan }
}

export function ownGrade(displayType: DISPLAY_TYPE, side: RoleType): StarInfo | null {
  // The player has separate stars for each display type and, within it, for each side.
  const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(Number(displayType))
  return DanModel.inst.getStarConfig(displayType).getInfoByStar(side === RoleType.HUMAN ? humanStar : ghostStar)
}

/** The grades to choose from: every step of the lowest one, and the first step of each higher one. */
export function gradeOptions(displayType: DISPLAY_TYPE, { minID, maxID }: ConveneGradeTypeData): GradeOption[] {
  const ladder = DanModel.inst.getStarConfig(displayType).dicList
  return ladder.flatMap((row, i) => {
    const { id, bigID, name, bigName } = row
    if (id > maxID) return []
    // The lower bound applies to the steps of QingTong.
    if (bigID === GradeSubType.QingTong) return id >= minID ? [{ row, title: name }] : []
    // Steps of one grade must be neighbours in the table. The steps A1, A2, B1, B2, C1 with A as
    // QingTong give A1, A2, B1 and C1. Grades above it show their common name in the dan display,
    // if they have one.
    return bigID === ladder[i - 1]?.bigID ? [] : [{ row, title: (displayType === DISPLAY_TYPE.dan && bigName) || name }]
  })
}

/**
 * The display type is part of the key, so the choices for different displays don't overwrite each
 * other.
 */
export function storeMinimum(displayType: DISPLAY_TYPE, id: number | ''): void {
  LocalStorageMgr.instance.setLocalStorage(`conveneDefaultStar_${displayType}`, id)
}

/** The minimum grade that the player has chosen last; 0 if his own grade has changed since. */
export function storedMinimum(displayType: DISPLAY_TYPE, ownGradeId: number): number {
  const storage = LocalStorageMgr.instance
  // The new own grade is noted together with dropping the old choice, so the reset happens once
  // per change and later choices last.
  if (Number(storage.getLocalStorage(`conveneOldGrade_${displayType}`)) !== ownGradeId) {
    storage.setLocalStorage(`conveneOldGrade_${displayType}`, ownGradeId)
    storeMinimum(displayType, '')
  }
  return Number(storage.getLocalStorage(`conveneDefaultStar_${displayType}`))
}
