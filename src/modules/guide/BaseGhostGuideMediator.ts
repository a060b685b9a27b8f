/*
 * Adapts the step runner to the ghost: where progress is read, how a step is reported, and a hint
 * about the attack key. Steps show and remove the hint and a key press retires it, all through
 * `changeKeyHint`, whose state lies in `GlobalValue` and so outlives the mediator. The server's
 * answer to the last step removes the mediator.
 */
import { CallBackVo } from '#common/CallBackVo'
import { Config } from '#common/Config'
import { LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { GHOST_INTERESTS } from '#modules/guide/steps/interests'
import type { Step, StepKinds, StepParam } from '#modules/guide/steps/Step'
import { actThenEnd } from '#modules/guide/steps/Step'
import { announce, STEP_KINDS } from '#modules/guide/steps/stepKinds'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import type { Notification } from '#platform/notify/Notification'

/** Values of `GhostGuideKeyBoradFlag`. */
enum KeyHint {
  Due,
  Shown,
  Understood,
}

/** The hint about the attack key is for keyboards only. */
function changeKeyHint(from: KeyHint, to: KeyHint, hint: StepParam): void {
  // The change is made only from the expected state, so a repeated call does nothing. Once the
  // state is `Understood`, neither step's change applies and the hint stays away.
  if (Config.isPhone || GlobalValue.GhostGuideKeyBoradFlag !== from) return
  GlobalValue.GhostGuideKeyBoradFlag = to
  announce(to === KeyHint.Shown ? MainNotes.GUIDE_CREATE_GUI : MainNotes.GUIDE_REMOVE_GUI, hint)
}

/**
 * Removal by a step goes back to `Due`, not to `Understood`, so a later step can show the hint
 * again.
 */
const GHOST_KINDS: StepKinds = {
  ...STEP_KINDS,
  GUIDE_CREATE_GHOST_ATTACK_KEYBOARD_UI: actThenEnd((hint) => changeKeyHint(KeyHint.Due, KeyHint.Shown, hint)),
  GUIDE_REMOVE_GHOST_ATTACK_KEYBOARD_UI: actThenEnd((hint) => changeKeyHint(KeyHint.Shown, KeyHint.Due, hint)),
}

/** A tutorial of the ghost. It leaves when the server has accepted its last step. */
export abstract class BaseGhostGuideMediator extends BaseGuideMediator {
  protected readonly battleType = TypeDefine.BATTLE_TYPE_GUIDEGHOST
  protected override kinds = GHOST_KINDS

  get guideId(): number {
    return GlobalValue.userInfo.ghostGuideId
  }

  protected addStep({ id, logId }: Step): void {
    if (logId) CMD.instance.operlog(logId, GlobalValue.isInBattle ? LogType.InBattle : LogType.OutBattle)
    // The next step doesn't wait for this answer. After a reconnection `checkStep` sends the last
    // ended step again, which gives a lost answer a second chance to end the tutorial.
    CMD.instance.ghostAddStep(
      id,
      new CallBackVo(({ code }: Reply) => {
        if (!code && id === this.header.overID) this.leave()
      }),
    )
  }

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests(), ...GHOST_INTERESTS]
  }

  override handleNotification(note: Notification): void {
    super.handleNotification(note)
    if (note.name === MainNotes.ATTACK_KEY_BOARD_DOWN) this.doAttackeyDown()
  }

  private doAttackeyDown(): void {
    // A press while the hint is still `Due` changes nothing, so the hint can appear later.
    changeKeyHint(KeyHint.Shown, KeyHint.Understood, { name: 'attackKeyBorad' })
  }
}
