/*
 * Feeds `checkSteps` small tables with one mistake each and expects an error that names it.
 */
import { expect, test } from 'vitest'
import { humanLesson } from '#content/tutorials/cast'
import { checkSteps } from '#content/tutorials/checkSteps'
import type { Steps } from '#content/tutorials/steps'
import { handOn, numbered, page, pause, popUp, script, showing, step } from '#content/tutorials/steps'

// No step has the number 15, and 10 is where the section itself starts, so both jumps are refused.
test.each<[string, Steps]>([
  ['jumps to 15, which is no later step', [step('GUIDE_CHECK_POS', { step: 15 })]],
  ['jumps to 10, which is no later step', [pause(1), step('WAIT_CHECK_ENTER_BATTLE', { skinStep: 10 })]],
  ['the unknown script "role_2099"', [script(humanLesson.me, 'role_2099')]],
  ['the unknown notification "NEVER"', [step('WAIT_MVC_NOTICE', { noticeList: ['NEVER'] })]],
  ['the module "Nowhere"', [popUp('Nowhere')]],
  ['shows "FiveMc9"', page('FiveMc9')],
  ['points at "HumanControlUI-flyBtn"', showing(handOn('HumanControlUI-flyBtn'))],
  ['points at "bottomCom-flyBtn"', [step('GET_MODULE_COMP', { key: 'bottomCom-flyBtn' })]],
  ['runs into the next section', Array(11).fill(pause(1))],
])('a table is refused when a step %s', (problem, steps) => {
  // Eleven pauses from 10 on reach 20, where the next section begins. `toThrow` with a string
  // accepts it anywhere in the message.
  expect(() => checkSteps('guide', numbered({ 10: steps, 20: [pause(1)] }))).toThrow(problem)
})
