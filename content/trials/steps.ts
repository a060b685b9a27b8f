/** The functions with which trials are written. */
import type { StepKind } from '#battle/define/ATGuideDefine'

export interface Step {
  typeFun: StepKind
  param?: object
  staticsID?: number
}

/** One hero of a trial. */
export interface CastMember {
  guideUid: number
  roleId: number
  /** 1 to 5 for humans. */
  element?: number
  pos: { x: number; y: number }
  itemIds?: readonly number[]
}

export interface ScriptUse {
  name: string
  param?: object
}

/** Those of the client's scripts that these trials use. The number is that of the class: 1001 is `ATGuide_1001`. */
export enum Script {
  /** Objective: stand in an area. */
  REACH_PLACE = 1001,
  /** Objective: help a role up. */
  RESCUE = 1003,
  /** Objective: walk into each area in turn. */
  WALK_THROUGH = 1004,
  /** Objective: knock a role down; shortly before the end it is too late. */
  KNOCK_DOWN = 1005,
  /** The client, which moves this role, tells the server its place. */
  REPORT_PLACE = 1006,
  /** Objective: put a trap into each area in turn. */
  PUT_TRAPS = 1007,
  /** Objective: knock a role down. When this ends, the role that `stopGuideUid` names stops walking. */
  CATCH = 1008,
  /** The role opens a coffer again and again. */
  OPEN_COFFER = 1009,
  /** Objective: stop roles from doing what a script has them do. */
  INTERRUPT = 1010,
  /** Objective: another stage of a coffer is opened. */
  WATCH_COFFER = 1014,
  /** Lost when the time is over or the role is downed. It can't be won. */
  TIME_LIMIT = 1015,
  /** Ends the present step when the item is no longer in the first slot. */
  END_WITH_ITEM = 1021,
  /** A hand over an item. */
  HAND_ON_ITEM = 2023,
}

export const PLAYER = 1

export const step = (typeFun: StepKind, param?: object): Step => ({ typeFun, param })
export const waitFor = (notice: string, param?: object) => step('WAIT_MVC_NOTICE', { noticeList: [notice], ...param })
export const script = (id: number, param?: object): ScriptUse => ({ name: `ATGuide_${id}`, ...(param && { param }) })
export const attach = (guideUid: number, ...list: ScriptUse[]) => step('ADD_SCRIPT_LIST', { guideUid, list })
export const detach = (guideUid: number, ...ids: number[]) => step('REMOVE_SCRIPT_LIST', { guideUid, list: ids.map((id) => script(id)) })
/** Below the hero. */
export const hint = (desc: string) => step('CREATE_UIPANLE_GUI', { name: desc, packName: 'ATGuide', type: 1, desc, centerX: 1, posY: 548, delayTime: 4000 })

/** Steps with one time limit, for the clock on the screen and for the scripts that judge. */
export const within = (time: number, steps: (time: number) => Step[]): Step[] => steps(time)

/** The player plays until a script ends the trial. Of the rows after this one only those that clean up are run then. */
export const play = step('PAUSE_GUIDE')

const HELD = { guideUid: PLAYER, list: [11, 12, 16] }

interface Opening {
  /** Shown only in the first run. */
  story: string
  goal: string
  time: number
  /** Steps that run while the player still can't move. */
  staging?: Step[]
}

/** Everything from the battle's start until the player may act, with the clock ready to run. */
export function opening({ story, goal, time, staging = [] }: Opening): Step[] {
  return [
    waitFor('BATTLE_ALL_START'),
    step('ADD_STATUS_LIST', HELD),
    step('PLAY_STORY', { msg: story, lastTime: 3500, reSetNoPlay: 1 }),
    ...staging,
    { ...step('TRIAL_BEGIN', { lastTime: 1400 }), staticsID: 1 },
    step('TASK_DESC', { desc: goal }),
    step('CREATE_TIME_UI', { time }),
    step('REMOVE_STATUS_LIST', HELD),
    step('ON_CHECK_MOVE'),
  ]
}
