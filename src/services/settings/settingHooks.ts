import type { GameModeID, RoleType } from '#common/define/Enums'

/** The fields of a running battle's model that the settings use. */
export interface RunningBattle {
  readonly battleType: number
  readonly mode: GameModeID
  getMyRoleInfo(): { roleType: RoleType; heroUid: number | string } | null | undefined
  getHeroInfoByUid(uid: number | string): { roleId: number; skinId: number } | null | undefined
}

/** Functions that the settings need of the battle. The battle sets them when its code is loaded. */
export const settingHooks = {
  battleProxy: (): RunningBattle | null => null,

  /** Whether the hero is in the scene and dead. */
  isDie: (_heroUid: number | string): boolean => false,

  /** The shadows of the running scene follow the anti-aliasing switch. */
  setUseHighShadow(_flag: 0 | 1): void {},
}
