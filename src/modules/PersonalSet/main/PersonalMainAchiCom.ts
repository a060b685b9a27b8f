/*
 * Shows the player's chosen achievements in numbered places. PersonalMainAchiCom gives each place
 * an id or 0, and PersonalMainAchiBtn turns that into a medal or its empty page. A press first
 * tries `chooseShowcase` and opens the achievements tab only if that returns a falsy value.
 */
import { LogId, PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { MAX_SHOWN_ACHIEVEMENTS } from '#models/vo/userRecords'
import { chooseShowcase } from '#modules/PersonalSet/achievements/achievements'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchIcon } from '#widgets/ranks/AchIcon'
import { selectPage } from '#widgets/selectPage'

/** Of a medal that lies in the place itself. */
const MEDAL_SCALE = 0.21

/** One of the places for achievements. */
export class PersonalMainAchiBtn extends MyFuiComponent {
  private achBox?: FuiComponent
  private txtName?: FuiTextField
  declare private medal: AchIcon

  override onConstruct(): void {
    super.onConstruct()
    // With an `achBox` the medal keeps its size inside it. Without one it lies in the button
    // itself and is scaled, so 100 units become 21.
    this.medal = AchIcon.create(this.achBox ?? this)
    if (!this.achBox) this.medal.setScale(MEDAL_SCALE, MEDAL_SCALE)
  }

  /** 0: the place is empty. */
  setAchieve(id: number): void {
    // Set before the early return, so a place that becomes empty hides its former medal.
    this.medal.visible = !!id
    selectPage(this, 'empty', !id)
    if (!id) return
    this.medal.setData(id, GlobalValue.userInfo.achievement)
    if (this.txtName) this.txtName.text = AchievementIDConfig.inst.getTypeData(id)?.name
  }
}

/** The achievements that the player shows to others. */
export class PersonalMainAchiCom extends MyFuiComponent {
  initData(): void {
    const shown = GlobalValue.userInfo.achievement?.show ?? []
    selectPage(this, 'empty', shown.length === 0)
    // Names count from 1 and the array from 0: with ids 12 and 30, `achBtn1` gets 12, `achBtn2`
    // gets 30, and any further place gets 0.
    for (let slot = 1; slot <= MAX_SHOWN_ACHIEVEMENTS; slot++) this.getChild<PersonalMainAchiBtn>(`achBtn${slot}`).setAchieve(shown[slot - 1] ?? 0)
  }

  @Click()
  onPress(): void {
    CMD.instance.operlog(LogId.Log_2421)
    if (!chooseShowcase()) ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Achi })
  }
}
