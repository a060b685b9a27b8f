import { app, NetworkType } from '#platform/engine/App'

/** A desktop's network in login and statistics records. */
export const DESKTOP_NETWORK = 3

/** The network type in the numbers of login and statistics records. */
export function getNetworkNumber(): number {
  if (app.isNative) return app.isMobile ? app.getNetworkType() : DESKTOP_NETWORK
  if (!app.isMobile) return DESKTOP_NETWORK
  // The statistics count a phone on a cable with the mobile networks.
  return app.ports.page?.connection?.type === 'ethernet' ? NetworkType.WWAN : NetworkType.LAN
}
