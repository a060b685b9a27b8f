import type { DeviceFacts } from '#platform/ports'
import { NetworkType } from '#platform/ports'

const SYSTEMS: [RegExp, DeviceFacts['os']][] = [
  [/android/i, 'android'],
  [/iphone|ipad|ipod/i, 'ios'],
  [/mac os/i, 'macos'],
  [/windows/i, 'windows'],
]

/** What the browser tells of the device. */
export function pageFacts(): DeviceFacts {
  const { userAgent, maxTouchPoints } = navigator
  const named = SYSTEMS.find(([pattern]) => pattern.test(userAgent))?.[1] ?? 'other'
  // Tablets may call themselves computers. But no Mac has a touch screen, and other computers that have one have a mouse, too.
  const hasTouch = maxTouchPoints > 1
  const isHeld = hasTouch && matchMedia('(pointer: coarse)').matches
  const os = named === 'macos' && hasTouch ? 'ios' : named === 'other' && isHeld ? 'android' : named
  return {
    isNative: false,
    isMobile: os === 'android' || os === 'ios' || isHeld || /mobile/i.test(userAgent),
    os,
    isPageSecure: location.protocol === 'https:',
    networkType() {
      if (!navigator.onLine) return NetworkType.NONE
      const { connection } = navigator as Navigator & { connection?: { type?: string } }
      return connection?.type === 'cellular' ? NetworkType.WWAN : NetworkType.LAN
    },
  }
}
