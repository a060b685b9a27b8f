/*
 * Builds statuses for script tests without reading a table, and lists the parameters and targets
 * that certain scripts need when all of them are tried in turn.
 */
import type { TestBattle } from '#app/battles/testing'
import { StatusInfo } from '#battle/comps/StatusInfo'
import type { ScriptCases } from '#battle/scripts/testing'
import { BURST } from '#battle/scripts/testing'

/**
 * The id 800000 shows up in keys derived from the status, so tests that spell out such a key
 * depend on it.
 */
export function statusWith(fields: Partial<StatusInfo> = {}): StatusInfo {
  return Object.assign(new StatusInfo(800_000, null), fields)
}

/**
 * Only 2 units along x and without a speed, so that `status_2007` falls back on the role's own.
 */
function dash({ hero: { positionComp: place } }: TestBattle): StatusInfo {
  return statusWith({ condition: { origin: { x: place.x, y: place.y }, terminus: { x: place.x + 2, y: place.y } } })
}

export const cases: ScriptCases = {
  status_1001: { on: 'ghost' },
  status_1002: { param: { effect_id: BURST }, exData: ({ hero }) => statusWith({ condition: { triggerHeroUid: hero.key } }) },
  status_1008: { param: { alphaSpeed: 0.01, meAlpha: 0.3 }, exData: ({ hero }) => statusWith({ startEffectKey: hero.attributeComp.normalEffectKey }) },
  status_2001: { param: { distance: 9000, percent: 10, start_effect_id: 8111, end_effect_id: 8112 } },
  status_2002: { leaves: 'its effect goes with the status' },
  status_2003: { param: {}, exData: ({ hero }) => statusWith({ addHeroUid: hero.key }) },
  status_2004: { param: {}, exData: dash },
  status_2007: { exData: dash },
  status_3001: { param: { selfCamp: 1 } },
}
