/** Checks whether a notification ends a waiting step. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id } from '#battle/define/snapshot'
import { heroOf } from '#battle/extras/guide/actors'
import type { ATGuideInfo } from '#battle/extras/trial/ATGuideInfo'
import type { TrialStep } from '#battle/extras/trial/TrialStep'
import { notify } from '#battle/link/common'
import { MainNotes } from '#common/define/MainNotes'

/** The fields of notifications' bodies that the checks read. */
export interface NotificationBody {
  id?: number
  itemId?: number
  skillId?: number
  statusId?: number
  guideUid?: number
  heroUid?: Id
  targetUid?: Id
  targetHeroUids?: readonly Id[]
  params?: { skillId?: number }
}

type Check = (body: NotificationBody, step: TrialStep, run: ATGuideInfo) => boolean

/** `type` of a step with which the trial is passed or failed. */
const DECIDES = 1

const CHECKS: Readonly<Record<string, Check | undefined>> = {
  [CombatDefine.ADD_STATUS]: ({ statusId, targetUid }, step) => {
    const target = CombatApi.creator.getEntity(targetUid)
    return statusId === step.statusId && !!target && target.guideUid === step.guideUid
  },
  [CombatDefine.BATTLE_ITEM_USE_COMPLETE]: ({ itemId }, step) => itemId === step.itemId,
  [MainNotes.GUIDE_ATTACK_COMPLETE]: ({ skillId }, step) => skillId === step.skillId,
  [ATGuideDefine.AT_GUIDE_USE_ITEM_SUCCESS]: ({ id }, step) => id === step.itemId,
  [MainNotes.GUIDE_ROLE_MOVE_POINT]({ guideUid = 0 }, _, { pointGuideList: walkers }) {
    if (walkers.includes(guideUid)) walkers.splice(walkers.indexOf(guideUid), 1)
    return walkers.length === 0
  },
  /** The trial is passed if the expected skill has ended the status, and failed if another one has. */
  [ATGuideDefine.AT_GUIDE_STATUS_CLEAR]({ statusId, params }, step) {
    if (statusId !== step.statusId || step.type !== DECIDES || params?.skillId === undefined) return false
    notify(params.skillId === step.skillId ? ATGuideDefine.AT_GUIDE_WIN : ATGuideDefine.AT_GUIDE_FAIL)
    return true
  },
  [ATGuideDefine.AT_GUIDE_SKILL_HIT]: (body, step) => step.type === DECIDES && checkAttackHit(body, step),
}

export function endsWait(name: string, body: NotificationBody | undefined, step: TrialStep, run: ATGuideInfo): boolean {
  return !!step.noticeList?.includes(name) && (CHECKS[name]?.(body ?? {}, step, run) ?? true)
}

/** The trial is passed if the skill was cast near the role and has missed it. */
function checkAttackHit({ skillId, heroUid, targetHeroUids = [] }: NotificationBody, { distance = 0, ...step }: TrialStep): boolean {
  const dodger = heroOf(step.guideUid)
  if (skillId !== step.skillId || !dodger || targetHeroUids.some((uid) => String(uid) === dodger.key)) return false
  if (CombatMath.getDistance(CombatApi.creator.getEntity(heroUid)?.positionComp, dodger.positionComp) >= distance ** 2) return false
  notify(ATGuideDefine.AT_GUIDE_WIN)
  return true
}
