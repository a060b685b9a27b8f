import { BattlePlugPkgName, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import type { BattleSnapshot, SnapshotUser } from '#services/preload/run/snapshot'
import { entriesOf } from '#services/preload/run/snapshot'
import { rowsOf } from '#services/preload/run/TableWalk'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { MapTypeData } from '#tables/readers/MapConfig'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'
import { SkillHintConfig } from '#tables/readers/SkillHintConfig'

const { BATTLE_TYPE_GUIDEHUMAN, BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_NORMAL, BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine
/** In how many of a human's first games items are explained. */
const EXPLAINED_GAMES = 2

/** Which hints for beginners the player will see in a battle. */
export class LearnerRules {
  private readonly user = GlobalValue.userInfo
  private readonly free = this.user.getModeData(GameModeID.free)
  private readonly isSpectating = RecordPlayer.inst.isWatchRecord || GlobalValue.isAudience
  private readonly users: readonly SnapshotUser[]
  private readonly me: SnapshotUser | undefined

  constructor(private readonly battle: BattleSnapshot) {
    this.users = entriesOf(battle.userList)
    this.me = this.users.find(({ userID }) => isMe(userID))
  }

  isNewPlayerSpecRule(): boolean {
    if (!this.playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_BATTLE_HUNTING)) return false
    return this.free.humanNomalCnt <= GlobalDefine.newPlayerMatchCnt || this.free.ghostGameCnt <= GlobalDefine.ghostPlayerMatchCnt
  }

  /** Pictures that warn of the enemies' skills, except those that the player has seen before. */
  skillHintPictures(): string[] {
    const me = this.me
    if (!me || me.roleType === RoleType.GHOST || !this.playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_GUIDEHUMAN)) return []
    return this.users
      .filter(({ camp }) => camp !== me.camp)
      .flatMap(({ roleId, useRoleInfo }) => SkillHintConfig.inst.getTypeDataByRoleId(roleId ?? useRoleInfo?.roleId ?? 0))
      .filter(({ id, modes }) => !this.user.getIsSkillHint(id) && listOf(modes).includes(this.battle.mode))
      .map(({ url }) => url)
  }

  needsKnowFiveColor(instancePlugs: readonly string[]): boolean {
    if (!instancePlugs.includes(BattlePlugPkgName.KnowFiveColor) || this.battle.mode !== GameModeID.free || GlobalValue.isAudience) return false
    const shown = this.users.find(({ userID }) => isOwnOrWatched(userID))
    return !!shown && shown.roleType !== RoleType.HUMAN && this.free.ghostStar <= CommConfig.inst.showKnowColorGhostStar
  }

  needsBronzeTip(): boolean {
    if (!this.me || this.isSpectating || this.battle.mode !== GameModeID.free) return false
    const { roleType } = this.me
    const stars = roleType === RoleType.HUMAN ? this.free.humanStar : roleType === RoleType.GHOST ? this.free.ghostStar : 0
    return stars <= CommConfig.inst.freeNewPlayerTip
  }

  rulePictures(): string[] {
    if (!this.playsOutside(BATTLE_TYPE_GUIDEGHOST, BATTLE_TYPE_GUIDEHUMAN)) return []
    const games = Math.min(this.free.humanGameCnt, this.free.ghostGameCnt)
    return NewPlayerSpecRuleConfig.inst.dicList.flatMap(({ url, conditionArgs }) => (url?.img && (conditionArgs?.cnt ?? -1) >= games ? url.img : []))
  }

  itemUsePackages(map: MapTypeData): string[] {
    const games = this.free.humanGameCnt
    if (this.isSpectating || games >= EXPLAINED_GAMES || this.battle.battleType !== BATTLE_TYPE_NORMAL) return []
    const names = rowsOf(ItemConfig.inst, map.misc?.[`itemUse${games + 1}`]).map((item) => item.battleItemUsePkgName)
    return [...new Set(names)].filter(Boolean)
  }

  needsBattlegroundGuide(): boolean {
    return this.battle.battleType === BATTLE_TYPE_BATTLE_GROUND && this.user.getModeData(GameModeID.battleground).totalGameCnt === 0
  }

  private playsOutside(...battleTypes: number[]): boolean {
    return !this.isSpectating && !battleTypes.includes(this.battle.battleType)
  }
}

export function isOwnOrWatched(userID: string | number | undefined): boolean {
  return isMe(userID) || String(userID) === GlobalValue.watchUserId
}
