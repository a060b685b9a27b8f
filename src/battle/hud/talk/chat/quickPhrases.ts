import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleChatChannel, BattleChatMode, QuickBarrageType as Quick, RoleType } from '#common/define/Enums'

/** The lists of phrases for one channel. The first that exists and fits the hero's state is used. */
interface Phrases {
  ghost?: Quick
  out?: Quick
  down?: Quick
  other: Quick
}

const { Camp, Entire } = BattleChatChannel

const PHRASES: Partial<Record<BattleChatMode, Partial<Record<BattleChatChannel, Phrases>>>> = {
  [BattleChatMode.DEFAULT]: {
    // The ghost reaches the camp's channel only in disguise.
    [Camp]: { ghost: Quick.CAMP_GHOST_TRANSFORM, out: Quick.CAMP_HUMAN_DEAD, down: Quick.CAMP_HUMAN_FALLDOWN, other: Quick.CAMP_HUMAN },
    [Entire]: { ghost: Quick.ENTIRE_GHOST, out: Quick.ENTIRE_HUMAN_DEAD, down: Quick.ENTIRE_HUMAN_FALLDOWN, other: Quick.ENTIRE_HUMAN },
  },
  [BattleChatMode.BATTLEGROUND]: {
    [Camp]: { out: Quick.BATTLEGROUND_CAMP_DEAD, down: Quick.BATTLEGROUND_CAMP_FALLDOWN, other: Quick.BATTLEGROUND_CAMP },
    [Entire]: { out: Quick.BATTLEGROUND_ENTIRE_DEAD, down: Quick.BATTLEGROUND_ENTIRE_FALLDOWN, other: Quick.BATTLEGROUND_ENTIRE },
  },
  [BattleChatMode.HUNTING]: {
    [Camp]: { ghost: Quick.HUNTING_CAMP_GHOST, other: Quick.HUNTING_CAMP_HUMAN },
    [Entire]: { ghost: Quick.HUNTING_ENTIRE_GHOST, other: Quick.HUNTING_ENTIRE_HUMAN },
  },
}

/** undefined for a channel without ready-made phrases. */
export function quickPhraseType(mode: BattleChatMode, channel: BattleChatChannel, hero: CoreEntity | null): Quick | undefined {
  const phrases = PHRASES[mode]?.[channel]
  if (!phrases) return undefined
  const state = hero?.attributeComp
  if (hero?.roleType === RoleType.GHOST && phrases.ghost) return phrases.ghost
  if (state?.isOver && phrases.out) return phrases.out
  if (state?.hurtInfloor && phrases.down) return phrases.down
  return phrases.other
}
