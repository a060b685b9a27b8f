import * as health from '#battle/extras/guide/director/health'
import * as places from '#battle/extras/guide/director/places'
import * as questions from '#battle/extras/guide/director/questions'
import * as skills from '#battle/extras/guide/director/skills'
import * as soundsAndScripts from '#battle/extras/guide/director/soundsAndScripts'
import * as tasks from '#battle/extras/guide/director/tasks'
import * as visibility from '#battle/extras/guide/director/visibility'
import { GlobalDefine } from '#framework/GlobalDefine'

/** The operations that steps of tutorials and trials call by name. Each gets the step's parameters. If the step's role doesn't exist, nothing happens. */
const instance = {
  ...tasks,
  ...visibility,
  ...health,
  ...skills,
  ...places,
  ...soundsAndScripts,
  ...questions,

  /** Whether the joystick was moved in any battle of this run, also in one without a director. */
  get joyStickMoved(): boolean {
    return GlobalDefine.joyStickMoved
  },

  set joyStickMoved(isMoved: boolean) {
    GlobalDefine.joyStickMoved = isMoved
  },
}

export const BattleGuideMgr = { instance }
export type BattleGuideMgr = typeof instance
