import type { Match } from '#server/battle/Match'

/** One topic of a match. Topics reach each other through the match, and so never import one another. */
export class Rule {
  constructor(protected readonly match: Match) {}
}
