import type { FRIENDINDEX } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FriendHandler } from '#session/handlers/FriendHandler'

/** Connects a switch with one of the player's privacy settings. `meaning`: what it says while it is on. After a refusal it goes back. */
export function bindPrivacySwitch(toggle: FuiButton, flag: FRIENDINDEX, meaning: 'allows' | 'forbids'): () => void {
  const isOnWhenSet = meaning === 'forbids'
  let underWay = 0
  // An answer for another switch mustn't take back what the player has just chosen here.
  const show = () => {
    if (underWay === 0) toggle.selected = MVCMgr.friendProxy.getFriendindexValue(GlobalValue.userInfo.friendIndex, flag) === isOnWhenSet
  }
  toggle.onClick(async () => {
    underWay++
    const isSet = await isAccepted(FriendHandler.instance.setFriendIndex(flag, toggle.selected === isOnWhenSet))
    underWay--
    if (!isSet && !toggle.isDisposed) show()
  })
  return show
}
