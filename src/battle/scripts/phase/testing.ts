/*
 * Gives the arguments with which the scripts are attached one at a time: those that belong to a
 * cast get a skill that has only just begun, the others a parameter, a skill or leave to keep a
 * trace.
 */
import type { TestBattle } from '#app/battles/testing'
import type { ScriptCases } from '#battle/scripts/testing'
import { BURST } from '#battle/scripts/testing'
import { passedTime } from '#common/BattleTime'

/** The hero's first skill has just begun, and its wind-up too. */
function cast({ hero }: TestBattle) {
  const [skill] = hero.skillComp.skillDic.values()
  // `Skill_End_1001` subtracts the time passed since this start, so an old one could end it at
  // once.
  skill.startTime = passedTime()
  skill.singingEndTime = skill.startTime + skill.skillTypeData.singingTime
  return { skillId: skill.skillId, clientData: { targetHeroUid: hero.key }, damageType: 1 }
}

const OF_A_CAST = ['Comm_1004', 'Swing_1001', 'Swing_1002', 'Swing_1003', 'Back_Swing_1003', 'End_1001', 'Result_1001']

export const cases: ScriptCases = {
  ...Object.fromEntries(OF_A_CAST.map((name) => [`Skill_${name}`, { exData: cast }])),
  Skill_Swing_2001: { param: { effect_list: [BURST, BURST] } },
  Skill_Other_1001: { param: { music_id: 5010 } },
  Skill_Other_1002: { exData: ({ hero }) => [...hero.skillComp.skillDic.values()][0] },
  Skill_Other_1003: { leaves: 'the role stays hidden until another script shows it' },
}
