import type { FAQPage } from '#common/define/Enums'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { WikiFlag } from '#tables/wikiFlags'
import { hasWikiFlag } from '#tables/wikiFlags'

export interface FAQParams {
  /** Without one the book opens at its first question. */
  type?: FAQPage
}

/** Notes for good what the player has done in the help book. */
export function setWikiFlag(flag: WikiFlag): void {
  if (!hasWikiFlag(flag)) PlayerHandler.instance.townWikiHandle('setIndex', { id: flag })
}
