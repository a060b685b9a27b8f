import { netSettings } from '#net/netSettings'

function hostOf(url: string): string {
  try {
    return new URL(url, netSettings.webResourceHost).hostname
  } catch {
    return ''
  }
}

/**
 * Private lines and invitations have the picture's address from their sender's client. Fetched from a host of his own, the
 * picture would tell him the network address of whoever sees it. Where this is false, the server's record of him has the right one.
 */
export function isAvatarOfGame(url: string | undefined): boolean {
  const host = url ? hostOf(url) : ''
  return !url || host === hostOf('') || netSettings.avatarHosts.some((allowed) => host === allowed || host.endsWith(`.${allowed}`))
}
