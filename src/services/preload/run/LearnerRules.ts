import { BattlePlugPkgName, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import type { BattleSnapshot, SnapshotUser } from '#services/preload/run/snapshot'
import { rowsOf } from '#services/preload/run/TableWalk'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { MapTypeData } from '#tables/readers/MapConfig'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'
import { SkillHintConfig } from '#tables/readers/SkillHintConfig'

const { BATTLE_TYPE_GUIDEHUMAN, BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_NORMAL, BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine
/** Items are explained in so many of a human's first games. */
const EXPLAINED_GAMES = 2

/** Which of the hints for those who are still learning the player will see in a battle. */
export class LearnerRules {
  private readonly _user = GlobalValue.userInfo
  private readonly _free = this._user.getModeData(GameModeID.free)
  private readonly _isSpectating = RecordPlayer.inst.isWatchRecord || GlobalValue.isAudience
  private readonly _users: readonly SnapshotUser[]
  private readonly _me: SnapshotUser | undefined

  constructor(private readonly _battle: BattleSnapshot) {
    this._users = listOf(_battle.userList)
    this._me = this._users.find(({ userID }) => userID === this._user.userID)
  }

  isNewPlayerSpecRule(): boolean {
    if (!this._playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_BATTLE_HUNTING)) return false
    return this._free.humanNomalCnt <= GlobalDefine.newPlayerMatchCnt || this._free.ghostGameCnt <= GlobalDefine.ghostPlayerMatchCnt
  }

  /** Warnings of the enemies' skills that the player hasn't had yet. */
  skillHintPictures(): string[] {
    const me = this._me
    if (!me || me.roleType === RoleType.GHOST || !this._playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_GUIDEHUMAN)) return []
    return this._users
      .filter(({ camp }) => camp !== me.camp)
      .flatMap(({ roleId = 0 }) => SkillHintConfig.inst.getTypeDataByRoleId(roleId))
      .filter(({ id, modes }) => !this._user.getIsSkillHint(id) && listOf(modes).includes(this._battle.mode))
      .map(({ url }) => url)
  }

  needsKnowFiveColor(instancePlugs: readonly string[]): boolean {
    if (!instancePlugs.includes(BattlePlugPkgName.KnowFiveColor) || this._battle.mode !== GameModeID.free || GlobalValue.isAudience) return false
    const shown = this._users.find(({ userID }) => isOwnOrWatched(userID))
    return !!shown && shown.roleType !== RoleType.HUMAN && this._free.ghostStar <= CommConfig.inst.showKnowColorGhostStar
  }

  needsBronzeTip(): boolean {
    if (!this._me || this._isSpectating || this._battle.mode !== GameModeID.free) return false
    const { roleType } = this._me
    const stars = roleType === RoleType.HUMAN ? this._free.humanStar : roleType === RoleType.GHOST ? this._free.ghostStar : 0
    return stars <= CommConfig.inst.freeNewPlayerTip
  }

  rulePictures(): string[] {
    if (!this._playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_GUIDEHUMAN)) return []
    const games = Math.min(this._free.humanGameCnt, this._free.ghostGameCnt)
    return NewPlayerSpecRuleConfig.inst.dicList.flatMap(({ url, conditionArgs }) => (url?.img && (conditionArgs?.cnt ?? -1) >= games ? url.img : []))
  }

  itemUsePackages(map: MapTypeData): string[] {
    const games = this._free.humanGameCnt
    if (this._isSpectating || games >= EXPLAINED_GAMES || this._battle.battleType !== BATTLE_TYPE_NORMAL) return []
    const names = rowsOf(ItemConfig.inst, map.misc?.[`itemUse${games + 1}`]).map((item) => item.battleItemUsePkgName)
    return [...new Set(names)].filter(Boolean)
  }

  needsBattlegroundGuide(): boolean {
    return this._battle.battleType === BATTLE_TYPE_BATTLE_GROUND && this._user.getModeData(GameModeID.battleground).totalGameCnt === 0
  }

  private _playsOutside(...battleTypes: number[]): boolean {
    return !this._isSpectating && !battleTypes.includes(this._battle.battleType)
  }
}

export function isOwnOrWatched(userID: string | undefined): boolean {
  return isMe(userID) || String(userID) === GlobalValue.watchUserId
}
