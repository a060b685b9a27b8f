import type { StatusInfo } from '#battle/comps/StatusInfo'
import type { Id } from '#battle/define/snapshot'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** In the order in which they are filled in. */
const WORDS = ['num', 'percent', 'desc', 'five1', 'five2', 'name', 'index', 'quality'] as const

export interface PromptValues extends Partial<Record<(typeof WORDS)[number], TextValue>> {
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
export function replaceStr(template: string, values: PromptValues | null): Tagged {
  let text = Tagged.of(template)
  if (!template || !values) return text
  const fill = (word: string, value: TextValue) => {
    text = text.replace(word, () => value)
  }
  const skill = values.skillId ? SkillConfig.inst.getTypeData(values.skillId, false) : null
  if (skill) {
    fill('skillName', skill.name)
    fill('SkillDesc', Tagged.of(skill.desc))
  }
  for (const word of WORDS) if (word in values) fill(word, values[word])
  return text
}
