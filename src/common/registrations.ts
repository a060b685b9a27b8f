import { above } from '#common/above'

const hookSets = new Map<string, { hooks: Record<string, unknown>; defaults: Record<string, unknown> }>()

/** Hooks whose owners always come with the client. The defaults serve only where a floor is tested by itself. */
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

/** Hooks and managers that nobody has entered. Their callers would go on in silence, so the start-up reports them. */
export function missingRegistrations(): string[] {
  const unfilled = [...hookSets].flatMap(([name, { hooks, defaults }]) =>
    Object.keys(defaults).flatMap((key) => (hooks[key] === defaults[key] ? `${name}.${key}` : [])),
  )
  return [...unfilled, ...MANAGERS.flatMap((name) => (above[name] ? [] : `above.${name}`))]
}
