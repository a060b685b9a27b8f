/** Steps for panels, sounds and effects. */
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers } from '#battle/context/player'
import { heroOf } from '#battle/extras/guide/actors'
import type { ListStep, StepAction } from '#battle/extras/trial/TrialStep'
import { myUserId } from '#battle/link/common'
import { listOf } from '#tables/listOf'

/**
 * Acts on the entity under control, not on a role named by the step, and does nothing while there
 * is none.
 */
function showDropButton(isShown: boolean): void {
  const guide = CombatApi.controlEntity?.guideComp
  if (guide) guide.showDropBtn = isShown
}

export const screenSteps = {
  PLAY_SOUND: ({ soundId }, { screen }) => screen.playSound(soundId),
  CHANGE_BG_SOUND_VOLUME({ volume = 1 }) {
    // A missing volume means 1, but an explicit 0 is kept, because the default replaces only
    // undefined.
    if (CombatApi.sceneProxy) CombatApi.sceneProxy.bgVolume = volume
  },

  HIDE_GAME_UI: (_, { screen }) => screen.showHud(false),
  SHOW_GAME_UI: (_, { screen }) => screen.showHud(true),
  TASK_DESC: ({ desc = '' }, { screen }) => screen.describe(desc),
  CREATE_TIME_UI: ({ time = 0 }, { screen }) => screen.showTime(time),
  // The empty name comes before the spread, so a name in the step wins. REMOVE_UIPANLE_GUI falls
  // back to the same empty name and so asks for the panel that was created without one.
  CREATE_UIPANLE_GUI: (step, { screen }) => screen.hud.overlays.createGuideUI({ name: '', ...step }),
  REMOVE_UIPANLE_GUI: ({ name = '' }, { screen }) => screen.hud.overlays.removeGuideUI({ name }),
  SET_FORBIT_MASK_UI: (step, { screen }) => screen.showMask(step),
  REMOVE_FORBIT_MASK_UI: (_, { screen }) => screen.hideMask(),
  SHOW_DROP_BTN: () => showDropButton(true),
  HIDE_DROP_BTN: () => showDropButton(false),

  SHOW_MAP_WARN: (step) => CombatApi.minimap?.showWarn(step),
  SHOW_SMALL_COFFER({ list }: ListStep) {
    // Goes through all coffers and marks those whose colour is in the list, so one colour can
    // bring several into view.
    for (const { key, boxComp } of allCoffers())
      if (boxComp && listOf(list).includes(boxComp.color)) CombatApi.battleProxy.setCofferInView(myUserId(), key, true)
  },

  SET_OPEN_THREE_COFFER_MC({ threeOpen }) {
    // A step without `threeOpen` sets false, so the same kind of step turns the setting on and
    // off. The next two steps work alike.
    CombatApi.battleProxy.showAllOpen = Boolean(threeOpen)
  },
  AT_GUIDE_ESCAPE_DOOR({ hideEscapeDoor }) {
    CombatApi.hideEscapeDoor = Boolean(hideEscapeDoor)
  },
  AT_GUIDE_KILL_KNOW_COLOR_UI({ hideDieKnowColor }) {
    CombatApi.hideDieKnowColor = Boolean(hideDieKnowColor)
  },

  CREATE_EFFECT(step) {
    const { creator } = CombatApi
    // An effect whose key is already in use isn't created again, so repeating the step keeps the
    // first one. `source` follows the spread and overrides a field of that name in the step; it is
    // undefined if the followed role doesn't exist, and the effect is still created.
    if (!creator.getEntity(step.key)) creator.createEffect(step.effectId, { ...step, source: heroOf(step.followGuideUid) })
  },
  REMOVE_EFFECT: ({ key = '' }) => CombatApi.creator.removeEntityByName(key),
} satisfies Record<string, StepAction>
