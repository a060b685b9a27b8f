/*
 * Gives effect scripts the parameters and extra data for a test run, keyed by script name. Data
 * that depends on the battle is a function, because the table itself is already built on import,
 * when there is no hero to read from.
 */
import type { TestBattle } from '#app/battles/testing'
import { allCoffers } from '#battle/context/player'
import type { ScriptCases } from '#battle/scripts/testing'
import { BURST } from '#battle/scripts/testing'

/**
 * The place differs from the hero's only in x, by 200 units, so radian 0 is the direction from the
 * hero to it.
 */
const ahead = ({ hero }: TestBattle) => ({ data: { heroUid: hero.key }, posX: hero.positionComp.x + 200, posY: hero.positionComp.y, radian: 0 })
const atCoffer = () => ({ boxEntity: allCoffers()[0] })

export const cases: ScriptCases = {
  effect_1001: { exData: ahead },
  effect_1002: { exData: ahead },
  effect_1003: { param: {} },
  effect_1004: { param: {} },
  effect_1005: { exData: () => ({ force: 'CofferBox', color: 3, arrow: BURST }) },
  effect_1009: { exData: atCoffer },
  effect_1010: { param: {} },
  effect_1014: { exData: ({ hero }) => ({ posHeroUid: hero.key }) },
  effect_1018: { param: { color: '#80FF80' } },
  effect_1020: { param: {}, exData: atCoffer },
  effect_2001: { exData: ({ hero }) => ({ force: hero.key, distance: 10_000, soundId: 5010 }) },
  effect_2002: { param: { skillId: 1011, distance: 10_000 } },
  effect_2005: { on: 'box' },
  effect_2006: { on: 'coffer' },
  effect_2007: { on: 'box' },
  effect_2008: { leaves: 'who has escaped stays hidden' },
}
