/** The functions with which the step tables are written. */

import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes } from '#common/define/MainNotes'
import type { Vec2 } from '#platform/util/geometry'
import type { TableRow } from '#tables/tableColumns'
import type { Actor } from './cast'
import { Status } from './cast'

export type Step = Partial<TableRow<'guide'>>
export type Steps = (Step | Steps)[]
type Kind = keyof typeof GuideDefine
type Note = keyof typeof MainNotes

const MARK = 60
const POINTING = { key: 'pointer', effectId: 49, followMe: 1 }
const ME = 1
/** ms; the last second isn't shown. */
const READING_MS = 3000
/** Squared: at a mark, and within reach of a box. */
const NEAR = 70 ** 2

const flat = (steps: Steps): Step[] => steps.flatMap((one) => (Array.isArray(one) ? flat(one) : one))

/** Leaves out fields that are undefined, which a cell can't hold. */
const withoutGaps = (row: Step): Step => JSON.parse(JSON.stringify(row))

/** The ids of each section's steps count up from the section's number, which jumps refer to. */
export function numbered(sections: Record<number, Steps>): Step[] {
  return Object.entries(sections).flatMap(([first, steps]) => flat(steps).map((one, i) => withoutGaps({ ...one, id: Number(first) + i })))
}

export const step = (kind: Kind, param?: object, more?: Step): Step => ({ typeFun: GuideDefine[kind], param, ...more })
export const waitFor = (note: Note, param?: object): Step => step('WAIT_MVC_NOTICE', { noticeList: [MainNotes[note]], ...param })
export const send = (note: Note, param?: object): Step => step('SEND_MVC_NOTICE', { noticeName: MainNotes[note], ...param })
export const pause = (delayTime: number): Step => step('SETTIMEOUT', { delayTime })
/** Opens a popup after the rewards and news that are waiting to be shown, and before later ones. */
export const popUp = (module: string, param?: object): Step => step('OPEN_MODULE', { module, param, inTurn: 1 })
export const close = (module: string): Step => step('CLOSE_MODULE', { module })

/** A new login goes on at this step. In a lesson, `progress` tells how the battle differs from its record by then. */
export const checkpoint = (progress?: object): Step => step('REST_BATTLE_DATA', progress, { isKept: 1 })

/** `name` is what a tutorial that plays itself for a tester does after that step. */
export const auto = (one: Step, name: string, param?: object): Step => ({ ...one, autoParam: { name, param } })

/** A step without effect: of the checkpoints' kind, but not kept. */
const nothing = step('REST_BATTLE_DATA')
/** What a tutorial that plays itself for a tester does before a step that waits for the player. */
export const autoDo = (name: string, param?: object): Step => auto(nothing, name, param)

// --- on the HUD and the map, for as long as the steps inside last

export const at = ({ x, y }: Vec2) => ({ posX: x, posY: y })

/** Shows words during these steps. `keyDesc` replaces them for players with a keyboard. */
export type Say = (words: string | [desc: string, keyDesc: string], ...during: Steps) => Steps

/** `type` chooses the package item for the words; each tutorial has its own. `across`: where their middle is, if not that of the screen. */
export function speaker(type: number, posY: number, across: Pick<GuideOverlay, 'posX' | 'centerX'> = { centerX: 1 }): Say {
  return (words, ...during) => {
    const [desc, keyDesc] = [words].flat()
    return [step('CREATE_GUI', { name: 'words', parent: 'wordsLayer', type, desc, keyDesc, ...across, posY }), during, step('REMOVE_GUI', { name: 'words' })]
  }
}

/** A hand on a button. It points at the middle, unless `place` keeps it off the button's words. */
export const handOn = (parent: string, place: { posX: number; posY: number } | { centerX: 1; centerY: 1 } = { centerX: 1, centerY: 1 }) => ({
  name: 'HandWaveCom',
  parent,
  ...place,
})

export const STICK_HAND = { name: 'StickHand', parent: 'joystickUI', posX: 231, posY: 266 }

export function showing(hint: GuideOverlay, ...during: Steps): Steps {
  return [step('CREATE_GUI', hint), during, step('REMOVE_GUI', { name: hint.name })]
}

function withEffect(effect: { key: string; [field: string]: unknown }, during: Steps): Steps {
  return [step('CREATE_EFFECT', effect), during, step('REMOVE_EFFECT', { key: effect.key })]
}

/** A hand at a role, or at the entity with that key. */
export function pointingAt(target: Actor | number, ...during: Steps): Steps {
  const which = typeof target === 'object' ? { guideId: target.guideUid } : { force: String(target) }
  return withEffect({ ...POINTING, distance: NEAR, ...which }, during)
}

/** Waits until the player is nearer than `distance`, which is squared. */
export function comingTo(pos: Vec2, distance: number, autoTarget = pos): Steps {
  const watching = step('GUIDE_CHECK_POINT_DISTANCE', { guideUid: ME, ...at(pos), distance })
  return [auto(watching, 'moveToPoint', { guideUid: ME, ...at(autoTarget) }), waitFor('GUIDE_ROLE_MOVE_POINT', { guideUid: ME })]
}

export function walkTo(pos: Vec2): Steps {
  return withEffect({ key: 'mark', effectId: MARK, ...at(pos) }, withEffect({ ...POINTING, force: 'mark' }, comingTo(pos, NEAR)))
}

// --- roles

export const script = ({ guideUid }: Actor, name: string, param?: object): Step =>
  step('GUIDE_DO_SCRIPT', { guideId: guideUid, type: 1, script: { name, param } })
export const put = ({ guideUid }: Actor, pos: Vec2): Steps => [
  step('GUIDE_FLASH_POINT', { guideUid, ...at(pos) }),
  step('GUIDE_SHOW_PLAYER', { list: [guideUid] }),
]
export const letGo = step('GUIDE_STATUS', { guideId: ME, statusId: Status.held, status_type: 0 })

/** The player can't move during these steps, and watches. */
export function holding(...during: Steps): Steps {
  return [send('GUIDE_MY_STOP_MOVE'), step('GUIDE_STATUS', { guideId: ME, statusId: Status.held, status_type: 1 }), during, letGo]
}

// --- screens

/** A screen that the player leaves by a tap. It counts first, because who is still attacking would tap it away before having read it. */
export function page(name: string): Steps {
  return [
    auto(step('CREATE_GUI_EX', { name, storage: 1, num: READING_MS }), 'removeUI', { uiName: name, time: 2000 }),
    waitFor('GUIDE_UI_MC_PLAY_COMPLETE'),
    step('REMOVE_GUI_EX', { name }),
  ]
}
