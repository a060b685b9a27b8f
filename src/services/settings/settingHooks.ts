import type { GameModeID, RoleType } from '#common/define/Enums'

/** What the settings read of the model of a running battle. */
export interface RunningBattle {
  readonly battleType: number
  readonly mode: GameModeID
  getMyRoleInfo(): { roleType: RoleType; heroUid: number | string } | null | undefined
  getHeroInfoByUid(uid: number | string): { roleId: number; skinId: number } | null | undefined
}

/** What the settings need of the battle, which puts it here when it loads. */
export const settingHooks = {
  battleProxy: (): RunningBattle | null => null,

  /** Whether the hero has an entity, and that is dead. */
  isDie: (_heroUid: number | string): boolean => false,

  /** The shadows of the running scene follow the anti-aliasing switch. */
  setUseHighShadow(_flag: 0 | 1): void {},
}
