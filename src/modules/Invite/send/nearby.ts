import { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { Toasts } from '#framework/ui/Toasts'
import type { Candidate } from '#modules/Invite/send/candidates'
import { isAccepted } from '#net/reply'
import { app } from '#platform/engine/App'
import { now, timers } from '#platform/engine/time'
import { GpsState, LocationMgr } from '#services/location/LocationMgr'
import { InviteHandler } from '#session/handlers/InviteHandler'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'

export const NO_LOCATION = '请在手机设置中开启定位权限以使用该功能'

/** Older versions of the app don't know the phone's location. */
const FIRST_APP_WITH_LOCATION = 9
const POLL_INTERVAL_MS = 100
const LOCATION_TIMEOUT_MS = 5000

export function offersNearby(): boolean {
  if (!app.isNative) return true
  return OpenTarnApi.getAppVersion().code >= FIRST_APP_WITH_LOCATION && !!ChannelShieldConfig.inst.getTypeData(ChannelFun.getPid(), false)?.vicinity
}

/** Sends the phone's location to the server, once until the game is closed. false: that failed, and a toast has said why, or the player has left the page. */
async function reportLocation(isPageShown: () => boolean): Promise<boolean> {
  const location = LocationMgr.instance
  const hasBeenAsked = location.hasPermission
  const isAllowed = await location.checkAndRequestPermission()
  if (isAllowed && GlobalValue.locationUpdate) return true
  if (isAllowed) {
    location.refreshLocation()
    const end = now() + LOCATION_TIMEOUT_MS
    do await new Promise<void>((done) => timers.once(() => done(), POLL_INTERVAL_MS))
    while (location.GPSState !== GpsState.FAILED && !location.isKnown && now() < end && isPageShown())
  }
  if (!isPageShown()) return false
  if (!isAllowed || location.GPSState === GpsState.FAILED) {
    // Who has refused before has just been told where to change that.
    if (isAllowed || !hasBeenAsked) Toasts.show(NO_LOCATION)
    return false
  }
  // An unknown position isn't sent, so the server keeps the last one. All players at 0, 0 would be beside each other.
  if (!location.isKnown) return true
  return new Promise((done) => {
    const accepted = () => {
      GlobalValue.locationUpdate = true
      done(true)
    }
    location.updateUserCoordinates(new CallBackVo(accepted), (reply) => done(isAccepted(reply)))
  })
}

/** undefined after every failure. */
export async function findNearby(isPageShown: () => boolean): Promise<Candidate[] | undefined> {
  if (app.isNative && !(await reportLocation(isPageShown))) return undefined
  const reply = await InviteHandler.instance.getInviteUsersByNearby()
  return isAccepted(reply) ? (reply.inviteUsers ?? []) : undefined
}
