/** The flags that record what the player has done in the help book. */
import { GlobalValue } from '#common/GlobalValue'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** Bits of `townWiki.index`, counted from 1. */
export enum WikiFlag {
  QuizOpened = 1,
  QuizPaid,
  BookOpened,
}

/** `type` of the start record; without one the book opens at its first question. */
export enum FAQPage {
  Quiz = 1,
  StrategyTip,
  Strategies,
}

export interface FAQParams {
  type?: FAQPage
}

export function hasFlag(flag: WikiFlag): boolean {
  return ((GlobalValue.userInfo.townWiki?.index ?? 0) & (1 << (flag - 1))) !== 0
}

export function setFlag(flag: WikiFlag): void {
  if (!hasFlag(flag)) PlayerHandler.instance.townWikiHandle('setIndex', { id: flag })
}
