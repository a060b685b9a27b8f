/** Steps that change a role on this client only. */
import type { GuideComp } from '#battle/comps/GuideComp'
import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { heroesOf, heroOf } from '#battle/extras/guide/actors'
import { removeCastData, setCastData } from '#battle/extras/guide/director/skills'
import { itemsOf } from '#battle/extras/trial/bag'
import type { ListStep, StepAction, TrialStep } from '#battle/extras/trial/TrialStep'
import { listOf } from '#tables/listOf'
import type { ScriptRef } from '#tables/ScriptRef'

/**
 * Passes only the guide's own reason to `flag` and `unflag`, so lifting the guide's ban doesn't
 * ask for any other reason to be lifted.
 */
function forbidSkills({ guideUid, list }: ListStep, isForbidden: boolean): void {
  for (const skillId of listOf(list)) {
    // A missing role or an unknown skill gives undefined here, so that entry is skipped and the
    // loop goes on with the rest of the list.
    const reasons = heroOf(guideUid)?.skillComp.getSkillInfo(skillId)?.isForbided
    if (isForbidden) reasons?.flag(CombatDefine.SKILL_FORBID_BY_GUIDE)
    else reasons?.unflag(CombatDefine.SKILL_FORBID_BY_GUIDE)
  }
}

/** Always for the player's own items, whatever role the step names. */
function prepareItems(itemId: number | undefined, sendData: TrialStep['sendData']): void {
  // Removing passes undefined, which is stored as null. A SET_USE_ITEM_DATA step without
  // `sendData` therefore has the same effect as REMOVE_USE_ITEM_DATA.
  for (const item of itemsOf(CombatApi.battleProxy.getMyRoleInfo(), itemId)) item.ATSendData = sendData ?? null
}

/**
 * Merges only the given fields into the role's guide component, so a step that changes the
 * description leaves the area and the coffer data as they were. Nested objects such as `guideArea`
 * are replaced whole, not merged.
 */
function guide(guideUid: number | undefined, changes: Partial<GuideComp>): void {
  const guideComp = heroOf(guideUid)?.guideComp
  if (guideComp) Object.assign(guideComp, changes)
}

/**
 * MOVE_TO_POINT can also set this flag to false, and REMOVE_RECONNECT_POS is the step here that
 * sets it back to true.
 */
function letSnapshotsPlace({ guideUid }: TrialStep, mayPlace: boolean): void {
  const position = heroOf(guideUid)?.positionComp
  if (position) position.reconnectPos = mayPlace
}

export const controlSteps = {
  ADD_STATUS_LIST({ guideUid, list }: ListStep) {
    for (const id of listOf(list)) heroOf(guideUid)?.statusComp.addStatus(id)
  },
  REMOVE_STATUS_LIST({ guideUid, list }: ListStep) {
    for (const id of listOf(list)) heroOf(guideUid)?.statusComp.removeStatus(id)
  },
  // Here `list` names the roles themselves, while in ADD_STATUS_LIST it holds status ids for the
  // one role in `guideUid`.
  HIDE_ROLE({ list }: ListStep) {
    for (const { statusComp } of heroesOf(list)) statusComp.addStatus(ATGuideDefine.HIDE_ROLE_STATUS_ID)
  },
  SHOW_ROLE({ list }: ListStep) {
    for (const { statusComp } of heroesOf(list)) statusComp.removeStatus(ATGuideDefine.HIDE_ROLE_STATUS_ID)
  },

  SET_SKILL_FORBID: (step) => forbidSkills(step, true),
  REMOVE_SKILL_FORBID: (step) => forbidSkills(step, false),
  SET_CAST_DATA: ({ guideUid, skillId, param }) => setCastData({ guideUid, skillId, param }),
  REMOVE_CAST_DATA: ({ guideUid, skillId }) => removeCastData({ guideUid, skillId }),
  SET_USE_ITEM_DATA: ({ itemId, sendData }) => prepareItems(itemId, sendData),
  REMOVE_USE_ITEM_DATA: ({ itemId }) => prepareItems(itemId, undefined),

  ADD_SCRIPT_LIST(step: ListStep<ScriptRef>, { screen }) {
    const hero = heroOf(step.guideUid)
    // The mere presence of `reSetNoPlay` counts, so a step with `reSetNoPlay: false` still passes
    // true.
    if (hero) screen.attach(hero, listOf(step.list), 'reSetNoPlay' in step)
  },
  REMOVE_SCRIPT_LIST({ guideUid, list }: ListStep<ScriptRef>) {
    // Scripts are removed by name alone; the other fields of the reference play no part.
    for (const { name } of listOf(list)) heroOf(guideUid)?.scriptComp.removeScript(name)
  },

  // Without `desc` the text becomes empty, which is the same state that REMOVE_FORBIT_MOVE_DESC
  // leaves.
  SET_FORBIT_MOVE_DESC: ({ guideUid, desc = '' }) => guide(guideUid, { forbitMoveDesc: desc }),
  REMOVE_FORBIT_MOVE_DESC: ({ guideUid }) => guide(guideUid, { forbitMoveDesc: '' }),
  // Missing numbers become 0, so a step with only `posX: 5` sets an area at (5, 0) with no size.
  // That is still an object, unlike the null that REMOVE_POINT_RECT sets.
  ADD_POINT_RECT: ({ guideUid, posX = 0, posY = 0, width = 0, height = 0 }) => guide(guideUid, { guideArea: { posX, posY, width, height } }),
  REMOVE_POINT_RECT: ({ guideUid }) => guide(guideUid, { guideArea: null }),
  SET_OPEN_COFFER_DATA: ({ guideUid, num = 0, desc = '' }) => guide(guideUid, { openCofferData: { num, desc } }),
  // The flag is the inverse of the step's name: setting passes false and removing passes true.
  SET_RECONNECT_POS: (step) => letSnapshotsPlace(step, false),
  REMOVE_RECONNECT_POS: (step) => letSnapshotsPlace(step, true),
} satisfies Record<string, StepAction>
