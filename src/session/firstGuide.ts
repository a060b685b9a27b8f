import { GlobalValue } from '#common/GlobalValue'
import { sessionHooks } from '#session/sessionHooks'

function isInFirstGuide(): boolean | undefined {
  const user = GlobalValue.userInfo
  return user?.isHumanFirstGuide ? user.isNewPlayer() : user?.isGhostGuide()
}

/** Runs an update of the player's record, and tells the tutorial when that has ended its first part. */
export function watchingFirstGuide(update: () => void): void {
  const before = isInFirstGuide()
  update()
  if (isInFirstGuide() !== before) sessionHooks.GameGuideLoadMgr.overFirstGuide()
}
