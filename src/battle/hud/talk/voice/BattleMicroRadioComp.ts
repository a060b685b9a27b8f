import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { VoiceControl } from '#battle/hud/talk/voice/VoiceControl'
import { FUNCTION_SWITCH, GameModeID, MicroStatus, RoleType, VoiceType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { isSwitchedOff, showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'

/** Battle types. */
const GHOST_IS_ALONE: readonly number[] = [TypeDefine.BATTLE_TYPE_NORMAL, TypeDefine.BATTLE_TYPE_TRY_TO_PLAY]
const TUTORIALS: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEHUMAN, TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_ATGUIDE]

/** The two voice buttons beside the minimap: who hears the player, and whom he hears. */
export class BattleMicroRadioComp extends FuiComponent {
  private micro!: VoiceControl
  private radio!: VoiceControl

  override onConstruct(): void {
    super.onConstruct()
    this.micro = new VoiceControl(this, VoiceType.Micro)
    this.radio = new VoiceControl(this, VoiceType.Radio)
    this.micro.button.onClick(this.onMicroStart, this)
    this.radio.button.onClick(this.onRadioStart, this)
  }

  setData(): void {
    for (const control of [this.micro, this.radio]) control.show(control.status ?? 0)
    this.setMicroRadioVisible()
  }

  updateStatus(type: VoiceType): void {
    const control = type === VoiceType.Micro ? this.micro : this.radio
    const { status } = control
    if (isSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) control.show(0)
    else if (status !== undefined) {
      if (status !== control.button.status) control.announce(status)
      control.show(status)
      this.setMicroRadioVisible()
    }
  }

  private async onMicroStart(): Promise<void> {
    if (this.micro.status === undefined || showIfSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) return
    if (!(await AgoraReMgr.instance.checkAndRequestPermission()) || this.isDisposed) return
    const isOldEnough = GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt >= GlobalDefine.newPlayerMatchCnt
    if (this.micro.status === MicroStatus.Mute && this.radio.status === MicroStatus.Mute) refuse('请先点击小喇叭按钮开启语音聊天')
    else if (isOldEnough && !OpenTarnApi.IsRoomEntered()) refuse('操作太频繁, 请稍后再试')
    else this.micro.toggleList()
  }

  private onRadioStart(): void {
    if (!showIfSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) this.radio.toggleList()
  }

  /** Hidden for those who have nobody to talk to. A hero who is disguised as another player counts as that player. */
  setMicroRadioVisible(): void {
    const battle = CombatApi.battleProxy
    const me = battle.getMyRoleInfo()
    const hero = me && CombatApi.creator.getEntity(me.heroUid)?.attributeComp
    const role = hero && (hero.tragetUserId ? battle.getRoleInfo(hero.tragetUserId) : me)
    const isLoneGhost = role?.roleType === RoleType.GHOST && GHOST_IS_ALONE.includes(battle.battleType)
    this.visible = !isLoneGhost && !GlobalValue.isAudience && !TUTORIALS.includes(battle.battleType)
  }
}

bindToBattleChild(BattleMicroRadioComp, 'UISkin', 'microRadioComp')
