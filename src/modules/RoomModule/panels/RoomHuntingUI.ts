/*
 * Gives the room for two the hunting mode's figures and rules. RoomDuoUI calls introduce() after
 * each fill, for players who haven't seen the rules, while the button opens them at any time.
 */
import { FlowViewInMode, ModuleRuleName } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { Click } from '#framework/module/bindings'
import { RoomDuoUI } from '#modules/RoomModule/panels/RoomDuoUI'
import { introduceRules, openRules } from '#modules/RoomModule/roomActions'

/** Two ghosts. */
export class RoomHuntingUI extends RoomDuoUI {
  protected readonly flowMode = FlowViewInMode.huntingRoom

  protected introduce(): void {
    introduceRules(ModuleRuleName.HuntingRule, FrontIndexDefine.huntingRule)
  }

  @Click('ruleBtn')
  onRule(): void {
    openRules(ModuleRuleName.HuntingRule)
  }
}
