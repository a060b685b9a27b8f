/*
 * Supplies a parameter record, a hit record or both for each role script, keyed by the name under
 * which the script is registered.
 */
import type { TestBattle } from '#app/battles/testing'
import type { ScriptCases } from '#battle/scripts/testing'

/** A row of the music table. */
const SOUND = 5010
const hit = ({ hero }: TestBattle) => ({ targetUid: hero.key, damage: 1, damageType: 1 })

/**
 * `role_1001` and `role_1005` take squared distances, so 1e8 reaches 10_000 units, while
 * `role_1002` squares its 100 itself.
 */
export const cases: ScriptCases = {
  role_1001: { param: { distance: 1e8, sound_warn: SOUND } },
  role_1002: { param: { distance: 100, soundId: SOUND, soundDistance: 600 } },
  role_1005: { param: { distance: 1e8, soundId: SOUND } },
  role_1006: { param: { distance: 600, soundId: SOUND } },
  role_1007: { param: { distance: 600, startStatus: 802, soundId: SOUND, talkSounds: [SOUND] } },
  role_3001: { exData: hit },
  role_3002: { exData: hit },
  role_3003: { param: { effect_id: 8102 }, exData: hit },
  role_3004: { exData: hit },
}
