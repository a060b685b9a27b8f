/*
 * Sets up the humans' second-place tutorial and adds two checks, for equipment and for a box. The
 * same conditions serve twice: as step kinds, and after a reconnection to end a step whose
 * notification was missed.
 */
import { MainNotes } from '#common/define/MainNotes'
import { BaseHumanGuideMediator } from '#modules/guide/BaseHumanGuideMediator'
import { Guide2EndComp } from '#modules/guide/screens/endings'
import { GuideMaskComp } from '#modules/guide/screens/GuideMaskComp'
import { GuideMcComp } from '#modules/guide/screens/GuideMcComp'
import { GuideCommFullUI, GuideCommTxtComp, GuideGetItemComp } from '#modules/guide/screens/prompts'
import { checkHumanHasEquip, hasBox } from '#modules/guide/steps/facts'
import type { StepParam } from '#modules/guide/steps/Step'
import { jumpIf } from '#modules/guide/steps/Step'
import { Guide2Config } from '#tables/readers/Guide2Config'

const screens = {
  FllowTxtCom4: GuideMaskComp,
  CommTxtCom10: GuideCommTxtComp,
  CommTxtCom11: GuideCommTxtComp,
  getItem: GuideGetItemComp,
  FiveMc2: GuideMcComp,
  HumanEndUI1: GuideCommFullUI,
  HumanEndUI2: Guide2EndComp,
}

/**
 * Inverted because both uses ask whether the box is gone.
 */
const lacksBox = (param: StepParam) => !hasBox(param)

/** The humans' tutorial, when it comes second. */
export class ClientHumanGuide2Mediator extends BaseHumanGuideMediator {
  constructor(name: string) {
    super(name, { table: Guide2Config.inst, record: 'config/guideBattle2', isFirst: false, screens })
    // Must follow `super`, which fills `kinds`. The spread makes a copy, so the table shared with
    // the other humans' tutorial stays unchanged.
    this.kinds = { ...this.kinds, CHECK_HAS_EQUIP_HUMAN: jumpIf(checkHumanHasEquip), CHECK_HAS_BOX: jumpIf(lacksBox) }
  }

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests(), MainNotes.GUIDE_GO_HUMAN_GUIDE, MainNotes.BOX_BONUS]
  }

  protected override reconnetSuccess(): void {
    super.reconnetSuccess()
    this.endIfMissed(MainNotes.BOX_BONUS, lacksBox)
    // If the line above has ended its step, this one already tests the step after it.
    this.endIfMissed(MainNotes.EQUIP_ADD_SUCCESS, checkHumanHasEquip)
  }
}
