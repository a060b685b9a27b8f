import { netSettings } from '#net/netSettings'

/** Addresses without a host ("/avatar?skin=10101") belong to the host of the game, so its address on this device is added. */
export function webAddress(url: string): string {
  return url.startsWith('/') && !url.startsWith('//') ? netSettings.webResourceHost + url : url
}
