import { GlobalValue } from '#common/GlobalValue'
import { sessionHooks } from '#session/sessionHooks'

function isInFirstGuide(): boolean | undefined {
  const user = GlobalValue.userInfo
  return user?.isHumanFirstGuide ? user.isNewPlayer() : user?.isGhostGuide()
}

/** Runs an update of the player's record. If that has ended the first tutorial, the tutorials are told. */
export function updateUserAndTutorial(update: () => void): void {
  const before = isInFirstGuide()
  update()
  if (isInFirstGuide() !== before) sessionHooks.GameGuideLoadMgr.overFirstGuide()
}
