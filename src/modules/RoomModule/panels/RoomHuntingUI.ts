import { FlowViewInMode, ModuleRuleName, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { Click } from '#framework/module/bindings'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomDuoUI } from '#modules/RoomModule/panels/RoomDuoUI'
import { introduceRules, openRules } from '#modules/RoomModule/roomActions'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

/** Two ghosts, under the names of their roles and their titles. */
export class RoomHuntingUI extends RoomDuoUI {
  protected readonly flowMode = FlowViewInMode.huntingRoom
  private txtTwoName!: FuiTextField
  private titles: TitleIcon[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.titles = this.seats.map((_, i) => TitleIcon.create(this.getChild(`titleIcon${i + 1}`)))
  }

  protected introduce(): void {
    introduceRules(ModuleRuleName.HuntingRule, FrontIndexDefine.huntingRule)
  }

  protected override fillSeat(pos: number, member: RoomMemberVo | undefined): void {
    super.fillSeat(pos, member)
    this.titles[pos - 1]?.setData(member?.useTitle?.id, member?.useTitle?.lv, RoleType.GHOST)
    this.txtTwoName.text = this.seats.flatMap(({ memberInfo }) => memberInfo?.typeData?.name ?? []).join('/')
  }

  @Click('ruleBtn')
  onRule(): void {
    openRules(ModuleRuleName.HuntingRule)
  }
}
