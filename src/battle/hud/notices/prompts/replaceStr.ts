import type { StatusInfo } from '#battle/comps/StatusInfo'
import type { Id } from '#battle/define/snapshot'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** In the order in which they are filled in. */
const WORDS = ['num', 'percent', 'desc', 'five1', 'five2', 'name', 'index', 'quality'] as const

export interface PromptValues extends Partial<Record<(typeof WORDS)[number], unknown>> {
  skillId?: number
  /** Only for the player who views this hero. */
  heroUid?: Id
  /** ms for which the prompt stays, whatever its row says. */
  totalTime?: number
  itemName?: string
  /** The seconds of this status are counted down behind the text. */
  statusInfo?: StatusInfo
}

/** Replaces each word where it occurs first, even inside a value that was inserted before. */
export function replaceStr(template: string, values: PromptValues | null): string {
  if (!template || !values) return template
  let text = template
  // Replaced by a function, because a "$" in a player's name has a special meaning in a replacement text.
  const fill = (word: string, value: unknown) => {
    text = text.replace(word, () => String(value ?? ''))
  }
  const skill = values.skillId ? SkillConfig.inst.getTypeData(values.skillId, false) : null
  if (skill) {
    fill('skillName', skill.name)
    fill('SkillDesc', skill.desc)
  }
  for (const word of WORDS) if (word in values) fill(word, values[word])
  return text
}
