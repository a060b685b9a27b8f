/*
 * Turns the end of a tutorial step into the action that a player would take next. `setData` looks
 * the step's action up by name, and most actions then wait through `after`, so that a tester can
 * watch. What they need from the battle is mostly looked up after the pause, because the HUD, the
 * skills and the entities can change meanwhile. The switch is checked when the step ends, so
 * switching it off does not stop an action that is already waiting.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { pickItem as tapItem } from '#battle/context/pickUp'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CastRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { GuidedWalk } from '#battle/world/Creator'
import { DebugValue } from '#common/DebugValue'
import { OpenMapType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { CMD } from '#net/CMD'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The fields of the body of `GUIDE_END_NODE` that are used here. */
export interface EndedStep {
  typeData?: { autoParam?: { name: string; param?: object } | null } | null
}

type TimedCast = CastRequest & { time?: number }

/** Pauses before the actions, so that testers can follow them. */
const SHORT_PAUSE_MS = 1000
const PAUSE_MS = 2000

/**
 * Called below without its object, so `hud` must not depend on `this`.
 */
const { hud } = CombatApi

/**
 * The function names are the action names in the step's data, so renaming a function here breaks
 * the steps that use it. A map finds no inherited names such as "toString".
 */
const ACTIONS = new Map(
  Object.entries<(param: never) => void>({ openMap, castShiTong, cast, moveToPoint, openBox, pickItem, removeUI, ghostGameOver, gameOver }),
)

/** Plays the tutorial automatically: after each step it does what the step's row says the player would do. */
export class DebugAutoGuide {
  static readonly instance = new DebugAutoGuide()

  /**
   * Unknown names do nothing. A step without `param` passes an empty object, so that actions which
   * destructure their argument do not throw.
   */
  setData(body?: EndedStep | null): void {
    const action = body?.typeData?.autoParam
    if (action && DebugValue.isDebugAuToGuide) ACTIONS.get(action.name)?.((action.param ?? {}) as never)
  }
}

function openMap({ skillId }: { skillId: number }): void {
  after(PAUSE_MS, () => {
    const hub = hud(EcsDefine.HUD_MISC_UI)
    const skill = viewedSkill(skillId)
    if (hub && skill) {
      hub.openMap4Skill(skill, null, OpenMapType.DELIVER)
      CombatApi.facade.sendNotification(MainNotes.GUIDE_OPEN_MINMAP)
    }
    // This pause starts when the first one ends, so the map closes about 4 seconds after the step.
    after(PAUSE_MS, () => hud(EcsDefine.HUD_MAP_SELECT_POS_UI)?.hide())
  })
}

/** For a step that waits for a touch of the button and for the cast. */
function castShiTong(record: TimedCast): void {
  // A `time` of 0 is kept and goes through the timer, as only a missing one gets the default.
  after(record.time ?? PAUSE_MS, () => {
    // The touch is announced before the cast, in the order in which a player causes them.
    CombatApi.facade.sendNotification(MainNotes.GUIDE_SKILL_BTN_TOUCH_START, { info: viewedSkill(record.skillId) })
    CombatApi.link.skills.cast(record)
  })
}

function cast(record: TimedCast): void {
  Log.e('DebugAutoGuide', record)
  after(record.time ?? PAUSE_MS, () => CombatApi.link.skills.cast(record))
}

function moveToPoint(walk: GuidedWalk): void {
  const director = CombatApi.creator.guideMgr
  if (!director) return
  // Set before the pause, so the step sees the joystick as moved at once, while the walk itself
  // starts 2 seconds later.
  director.joyStickMoved = true
  after(PAUSE_MS, () => director.guideMoveToPoint(walk))
}

function openBox(): void {
  after(SHORT_PAUSE_MS, () => hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.debugOpenBox())
}

function pickItem({ uid }: { uid: Id }): void {
  // The entity is looked up after the pause, by its key, as the item may have gone by then.
  after(SHORT_PAUSE_MS, () => tapItem({ entity: CombatApi.creator.getEntity(uid) }))
}

/**
 * Without a `time`, or with 0, this runs at once, inside `setData`. The notification is sent even
 * if no message has the name.
 */
function removeUI({ uiName, time }: { uiName?: string; time?: number }): void {
  const remove = () => {
    for (const message of messagesNamed(uiName)) message.removeFromParent()
    CombatApi.facade.sendNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
  }
  if (time) after(time, remove)
  else remove()
}

/**
 * Both tutorials are skipped, the one being played first. `gameOver` does the same with the
 * requests in the opposite order.
 */
function ghostGameOver(): void {
  after(PAUSE_MS, () => {
    CMD.instance.skipGhostGuide()
    CMD.instance.skipGuide()
    for (const message of messagesNamed('GhostEndUI3')) message.removeFromParent()
    leaveTutorial('ClientGhostGuide2Mediator')
  })
}

function gameOver(): void {
  after(PAUSE_MS, () => {
    CMD.instance.skipGuide()
    CMD.instance.skipGhostGuide()
    for (const message of messagesNamed('FiveMc5')) message.dispose()
    leaveTutorial('ClientHumanGuideMediator')
  })
}

function leaveTutorial(mediatorName: string): void {
  CombatApi.facade.removeMediator(mediatorName)
  CombatApi.facade.sendNotification(MainNotes.EXIT_BATTLE)
}

/** The action is cancelled if the battle closes before that. */
function after(ms: number, action: () => void): void {
  CombatApi.scope.once(action, ms)
}

function viewedSkill(skillId: number) {
  return CombatApi.viewEntity?.skillComp?.getSkillInfo(skillId)
}

/**
 * The filter returns a new list, so callers can take messages off the layer while they loop over
 * it. Looping over the layer's own children could skip some.
 */
function messagesNamed(name: string | undefined): FuiObject[] {
  return MyLayerMgr.instance.gameMessageLayer.children.filter((child) => child.name === name)
}
