import { hasBit } from '#common/CBitOperation'
import { GlobalValue } from '#common/GlobalValue'

/** What the player has done in the help book: bits of `townWiki.index`, counted from 1. */
export enum WikiFlag {
  QuizOpened = 1,
  QuizPaid,
  /** Set whenever the book opens, on whatever page. The quiz has a window of its own. */
  BookOpened,
}

export function hasWikiFlag(flag: WikiFlag): boolean {
  return hasBit(GlobalValue.userInfo.townWiki?.index, flag - 1)
}
