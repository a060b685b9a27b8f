import { netSettings } from '#net/netSettings'

/** An address that names no host ("/avatar?skin=10101") means the game's own, under whatever name this device knows it. */
export function webAddress(url: string): string {
  return url.startsWith('/') && !url.startsWith('//') ? netSettings.webResourceHost + url : url
}
