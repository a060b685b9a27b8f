import { CombatApi } from '#battle/context/CombatApi'
import { VoiceState } from '#battle/define/BattleEnums'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { FallCountdown } from '#battle/hud/talk/portraits/FallCountdown'
import { PortraitSticker } from '#battle/hud/talk/portraits/PortraitSticker'
import { VoiceMark } from '#battle/hud/talk/portraits/VoiceMark'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { DebugValue } from '#common/DebugValue'
import { BundleDefine, clientCommHandleOperEnums, FixType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { UIButton } from '#framework/ui/UIButton'
import type { UiTextField } from '#framework/ui/UiTextField'
import { isAI } from '#models/isAI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { fittingName } from '#widgets/features/profile/playerName'
import { showPicture } from '#widgets/pictures/showPicture'
import { TitleIcon } from '#widgets/ranks/TitleIcon'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The default picture frame; only those above it have paintings. */
const PAINT_INT = 12001
/** Chinese characters count twice. */
const NAME_UNITS = 8
/** In widths of a Chinese character. */
const NAME_WIDTH = 4.7

/** What the portraits of humans and ghosts share: face, name, title, voice, stickers and a countdown. */
export class BattleBaseHeroIComp extends UIButton {
  /** An event that bubbles. Its detail is the portrait. */
  static readonly ON_HERO_ICON_CLICK = 'ON_HERO_ICON_CLICK'

  readonly itemWidth = 90
  declare roleInfo: BattleRoleInfo
  declare protected nameLine: FuiComponent

  private voice: VoiceMark | undefined
  private sticker!: PortraitSticker
  private dieTime: FuiController | null = null
  private debugPage!: FuiController
  private readonly fall = new FallCountdown()
  private shownSeconds = 0
  private _voiceState = VoiceState.Silent
  private mPaintType = ''
  /** The hero whose face is shown. */
  private shownHeroUid = ''
  private hasTitle = false

  override onConstruct(): void {
    super.onConstruct()
    const voiceCom = this.findChild<FuiComponent>('voiceCom')
    if (voiceCom) this.voice = new VoiceMark(voiceCom)
    this.sticker = new PortraitSticker(this.getChild('stickerLayer'))
    this.dieTime = this.findController('dieTime')
    this.debugPage = this.getController('debug')
    this.onClick(() => this.emitUp(BattleBaseHeroIComp.ON_HERO_ICON_CLICK, this))
  }

  get isAi(): boolean {
    return isAI(this.roleInfo.userID)
  }

  /** Called before `setData`. All names are in one layer above the portraits. */
  setNameTextCom(nameLine: FuiComponent): void {
    this.nameLine = nameLine
  }

  setData(role: BattleRoleInfo): void {
    this.roleInfo = role
    this.writeName()
    this.setUpTitle()
    this.showFace()
  }

  /** Called in every tick. */
  ecsUpdate(): void {
    // After a restart of the battle the model has new records.
    this.roleInfo = CombatApi.battleProxy.getRoleInfo(this.roleInfo.userID) ?? this.roleInfo
    this.debugPage.selectedIndex = DebugValue.debugRoleState ? debugPageOf(this.roleInfo) : 0
    const hero = CombatApi.creator.getEntity(this.roleInfo.heroUid)
    if (!hero?.isRole()) return
    if (hero.key !== this.shownHeroUid) this.showFace()
    this.showHero(hero)
  }

  onReconnect(): void {
    this.fall.reset()
    this.writeName()
  }

  restUI(): void {}

  override dispose(): void {
    this.voice?.dispose()
    this.sticker.remove()
    super.dispose()
  }

  protected showHero(hero: RoleEntity): void {
    if (hero.attributeComp.voiceState !== this._voiceState) this.voiceState = hero.attributeComp.voiceState
    this.showCountdown(this.secondsLeft(hero))
  }

  // --- countdown

  protected secondsLeft(hero: RoleEntity): number {
    return CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND ? this.fall.update(hero) : 0
  }

  /** The last second shows its tenths. */
  private showCountdown(seconds: number): void {
    if (this.dieTime) this.dieTime.selectedIndex = seconds > 0
    const shown = seconds < 1 ? Math.round(seconds * 10) / 10 : Math.floor(seconds)
    if (shown === this.shownSeconds) return
    this.shownSeconds = shown
    const text = this.findChild('dieTxt')
    if (text) text.text = seconds < 1 ? shown.toFixed(1) : shown
  }

  // --- name, title, face and painting

  private writeName(): void {
    const { userName, noble } = this.roleInfo
    const field = this.nameLine.getChild<UiTextField>('nameTxt')
    field.text = fittingName(StringUtil.subChineseStr(userName, NAME_UNITS), NAME_WIDTH)
    if (noble) field.color = NoblePrivilegeConfig.inst.getNameColor(noble)
    void field.replaceSensitiveWord()
  }

  private setUpTitle(): void {
    const { useTitle, roleType } = this.roleInfo
    const title = useTitle?.id ? TitleConfig.inst.getTypeData(useTitle.id) : null
    this.hasTitle = !!title?.isShow(roleType)
    this.nameLine.getChild('titleTxt').text = this.hasTitle ? title?.nameAbbr : ''
    if (!useTitle || !title || !this.hasTitle) return
    const titleEffect = this.getChild<FuiComponent>('titleFx')
    selectPage(titleEffect, 'titleCamp', title.roleType || 0)
    TitleIcon.create(titleEffect.getChild('titleIcon'), false).setData(useTitle.id, useTitle.lv, roleType)
  }

  showTitle(): void {
    if (!this.hasTitle) return
    this.nameLine.getTransition('showTitle').play()
    this.getChild<FuiComponent>('titleFx').getTransition('t0').play()
  }

  /**
   * Shows the skin that the player came with, so that the portrait doesn't reveal a disguise. In a hunt everybody comes as a
   * ghost, so a hiding player's portrait shows the hero that he was given for hiding.
   */
  private showFace(): void {
    const face = this.findChild<FuiComponent>('faceBox')
    if (!face) return
    const { useRoleInfo, heroUid, roleType } = this.roleInfo
    const isHiding = roleType === RoleType.HUMAN && CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING
    const own = useRoleInfo && !isHiding ? RoleSkinConfig.inst.getTypeData(useRoleInfo.skinId, false) : null
    const skin = own ?? CombatApi.battleProxy.getHeroInfoByUid(heroUid)?.skinTypeData
    this.shownHeroUid = heroUid
    if (skin) showPicture(face, BundleDefine.SKIN_LARGE_IMG, skin.smallIcon).setFixed(FixType.SHOW_ALL)
  }

  /** `suffix` picks the frame's painting for a human, a ghost or an eliminated player. */
  setPaintCom(suffix: string): void {
    const frameId = this.roleInfo.emakiFrameID ?? 0
    if (suffix === this.mPaintType || frameId <= PAINT_INT) return
    this.mPaintType = suffix
    const frame = FrameConfig.inst.getDataById(frameId)
    if (!frame) return
    selectPageIfThere(this, 'paint', String(frameId))
    showPicture(this.getChild('paintIcon'), BundleDefine.FRAME_ICON, frame.icon + suffix).setFixed(FixType.SHOW_ALL)
  }

  // --- voice and stickers

  get voiceState(): VoiceState {
    return this._voiceState
  }

  /** Setting it tells the server when the viewed player begins to speak, only to be written into the battle's record. */
  set voiceState(state: VoiceState) {
    this._voiceState = state
    const beginsToSpeak = this.voice?.show(state)
    if (beginsToSpeak && !GlobalValue.watchRecord && this.roleInfo.userID === CombatApi.viewOwnerUserId) {
      CombatApi.link.requests.clientCommHandle(clientCommHandleOperEnums.speak)
    }
  }

  virtuallySpeak(ms = 3000): void {
    this.voice?.speakFor(ms)
  }

  showSticker(stickerId: number): void {
    this.sticker.show(stickerId)
  }
}

/** 1: a computer player; 2: taken over by the computer. */
function debugPageOf({ AIType, isAiTakeOver }: BattleRoleInfo): number {
  if (AIType === 1) return 1
  return isAiTakeOver ? 2 : 0
}
