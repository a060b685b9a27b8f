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
  /** Its seconds are counted down behind the text. */
  statusInfo?: StatusInfo
}

/** Each word is replaced where it first occurs, be that inside a value put in before. */
export function replaceStr(template: string, values: PromptValues | null): string {
  if (!template || !values) return template
  let text = template
  // By a function, so that a "$" in a player's name is no pattern.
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
