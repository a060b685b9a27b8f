/*
 * Checks a wanted name for its form, then for sensitive words, then against the names in use, and
 * returns the first refusal or undefined if there is no objection.
 */
import { StringUtil } from '#common/StringUtil'
import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import { badWordsIn } from '#server/speech'
import { SENSITIVE_WORDS } from '#server/webPages'

const BAD_WORDS = 2
const NAME_TAKEN = 3
const MAX_NAME_LENGTH = 12

/** Why nobody can take this name, neither with a new account nor later. */
export function objectionToName(name: unknown, game: Game): Reply | undefined {
  const isName = typeof name === 'string' && StringUtil.isValidUserName(name) && StringUtil.getLength(name) <= MAX_NAME_LENGTH
  if (!isName) return refuse('昵称不符合规则')
  const result = badWordsIn(name, SENSITIVE_WORDS)
  if (result) return { ...refuse('昵称含有敏感词，请修改', BAD_WORDS), result }
  // The comparison is exact, so names that differ only in upper and lower case don't collide here.
  return game.everybody.some((player) => player.name === name) ? refuse('这个昵称已经有人用了', NAME_TAKEN) : undefined
}
