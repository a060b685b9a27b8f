import { above } from '#common/above'

const hookSets = new Map<string, { hooks: Record<string, unknown>; defaults: Record<string, unknown> }>()

/** For hooks that are always filled in the whole client. Their defaults are only used where a floor is tested by itself. */
export function alwaysFilled<H extends Record<string, unknown>>(name: string, hooks: H): H {
  hookSets.set(name, { hooks, defaults: { ...hooks } })
  return hooks
}

const MANAGERS: readonly (keyof typeof above)[] = [
  'ActivityCenterDisplayRule',
  'ActivityMgr',
  'AgoraReMgr',
  'BattlePreloadMgr',
  'EquipModel',
  'HintMgr',
  'LocalStorageMgr',
  'ModuleMgr',
  'RecordPlayer',
  'SkinSoundMgr',
  'SoundMgr',
]

/** Names of the hooks and managers that are missing. Their callers would simply do nothing, so the start-up reports them. */
export function missingRegistrations(): string[] {
  const unfilled = [...hookSets].flatMap(([name, { hooks, defaults }]) =>
    Object.keys(defaults).flatMap((key) => (hooks[key] === defaults[key] ? `${name}.${key}` : [])),
  )
  return [...unfilled, ...MANAGERS.flatMap((name) => (above[name] ? [] : `above.${name}`))]
}
