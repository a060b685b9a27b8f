import { Config } from '#common/Config'
import { cameraState, cameraValue, LikeSound, RenderQuailty } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { switchFrameRate } from '#services/settings/frameRate'
import { settingHooks } from '#services/settings/settingHooks'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import type { SettingTipsTypeData } from '#tables/readers/SettingTipsConfig'
import { SettingTipsConfig } from '#tables/readers/SettingTipsConfig'
import type { SettingTips } from '#widgets/dialogs/SettingTips'
import { SettingTipsMgr } from '#widgets/dialogs/SettingTipsMgr'

/** In the order of the pages of "picCtrl". */
const QUALITIES = [RenderQuailty.LOW, RenderQuailty.MID, RenderQuailty.HIght]

const CAMERA_PRESETS: Record<number, cameraState> = { [cameraValue.near]: cameraState.near, [cameraValue.standard]: cameraState.standard }

/** Button → its row in the table of tips. */
const TIP_ROWS = { btnFrameTips: 1, btnAntiAliasTips: 2, btnLikeSoundTips: 3, btnOpTips: 5, btnPicTips: 6, btnNetSetTips: 7 }
const TIP_WIDTH = 250
const TIP_GAP = 10

/** Width of a control's preview when its slider is at 0. */
const MIN_PREVIEW_WIDTH = 20

/** Sound, picture and controls. Every change applies at once; a slider stores its value when it is let go. */
export class BattleSettingCom extends MyFuiComponent {
  @Controller('picCtrl') private picCtrl!: FuiController
  @Controller('cameraC') private cameraC!: FuiController
  @Controller('btnOpC') private btnOpC!: FuiController
  @Controller('forceNet') private forceNet!: FuiController
  private btnMute!: FuiButton
  private btnBgSound!: FuiButton
  private btnLikeSound!: FuiButton
  private btnNetSet!: FuiButton
  private btnAntiAlias!: FuiButton
  private btnFrame!: FuiButton
  private muteSlider!: FuiSlider
  private bgSoundSlider!: FuiSlider
  private cameraSlider!: FuiSlider
  private joystickSlider!: FuiSlider
  private skillSlider!: FuiSlider
  private joystickCom!: FuiObject
  private skilCom!: FuiObject

  /** In the order of the pages of "btnOpC". */
  private readonly joystickModeArr: string[] = [MyJoystickMode.Free, MyJoystickMode.Follow, MyJoystickMode.Normal]
  private settingTips: SettingTips | null = null
  private lastSettingTipsTD: SettingTipsTypeData | null = null
  private frameAlertWin: MyAlertWindow | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.initEvent()
  }

  private initEvent(): void {
    onSlide(this.muteSlider, (store) => this.applyEffectsVolume(store))
    onSlide(this.bgSoundSlider, (store) => this.applyMusicVolume(store))
    onSlide(this.cameraSlider, (store) => this.applyCamera(store))
    onSlide(this.joystickSlider, (store) => this.applyJoystickSide(store))
    onSlide(this.skillSlider, (store) => this.applySkillSide(store))
    for (const [name, id] of Object.entries(TIP_ROWS)) this.getChild(name).onClick((event: FuiEvent) => this.showSettingTips(event, name, id))
    this.listenToChoices(true)
  }

  private listenToChoices(on: boolean): void {
    const method = on ? 'onChanged' : 'offChanged'
    this.picCtrl[method](this.onQualityChange, this)
    this.btnOpC[method](this.onJoystickModeChange, this)
  }

  /** Shows the stored settings, without changing them. */
  setData(): void {
    const [sounds, stored, settings] = [SoundMgr.instance, LocalStorageMgr.instance, SettingsMgr.inst]
    this.btnMute.selected = sounds.getEffectSoundStorage()
    this.btnBgSound.selected = sounds.getBgSoundStorage()
    this.muteSlider.value = sounds.getEffectsVolume() * this.muteSlider.max
    this.bgSoundSlider.value = sounds.getMusicVolume() * this.bgSoundSlider.max
    this.btnLikeSound.selected = stored.getLikeSound() === LikeSound.OPEN
    this.showSoundSwitches()

    this.btnFrame.selected = stored.getFrameRateLocalStorage()
    this.btnAntiAlias.selected = stored.getAntiAliasEnabled()
    this.cameraSlider.value = settings.sceneScaleValue
    this.showCameraPreset()

    this.joystickSlider.value = settings.sideSliders.wheel
    this.skillSlider.value = settings.sideSliders.skill
    this.setOpSideDistance()

    this.listenToChoices(false)
    this.picCtrl.selectedIndex = QUALITIES.indexOf(settings.renderQuailty)
    this.btnOpC.selectedIndex = this.joystickModeArr.indexOf(stored.getJoystickMode())
    this.listenToChoices(true)

    // Only the Android app can move a battle's connection to mobile data.
    this.forceNet.selectedIndex = Config.isAndroid
    this.onOpenWanSpeed()
  }

  /** Called by the screen around the panel when it closes. */
  resetUI(): void {
    if (this.frameAlertWin?.isShowing) this.frameAlertWin.hide()
    this.frameAlertWin = null
    if (this.settingTips) this.settingTips.visible = false
  }

  override dispose(): void {
    // The tip belongs to `SettingTipsMgr`, and must not be disposed with this panel.
    if (this.settingTips?.parent === this) this.settingTips.removeFromParent()
    this.settingTips = null
    super.dispose()
  }

  // --- sound

  @Click('btnMute')
  protected onEffectsSwitch(): void {
    if (this.btnMute.selected) {
      SoundMgr.instance.resumeEffectSound(true)
      this.applyEffectsVolume(true)
    } else SoundMgr.instance.pauseEffectSound(true)
    this.showSoundSwitches()
  }

  @Click('btnBgSound')
  protected onMusicSwitch(): void {
    if (this.btnBgSound.selected) {
      SoundMgr.instance.resumeMusic(true)
      this.applyMusicVolume(true)
    } else SoundMgr.instance.pauseMusic(true)
    this.showSoundSwitches()
  }

  @Click('btnLikeSound')
  protected onLikeSoundSwitch(): void {
    LocalStorageMgr.instance.setLikeSound(this.btnLikeSound.selected ? LikeSound.OPEN : LikeSound.CLOSE)
  }

  private applyEffectsVolume(store: boolean): void {
    SoundMgr.instance.setEffectsVolume(roundedShare(this.muteSlider), store)
  }

  private applyMusicVolume(store: boolean): void {
    SoundMgr.instance.setMusicVolume(roundedShare(this.bgSoundSlider), store)
  }

  private showSoundSwitches(): void {
    this.muteSlider.enabled = this.btnLikeSound.enabled = this.btnMute.selected
    this.bgSoundSlider.enabled = this.btnBgSound.selected
  }

  // --- network

  onOpenWanSpeed(): void {
    this.btnNetSet.selected = SettingsMgr.inst.isOpenWanSpeed
  }

  @Click('btnNetSet')
  protected onWanSpeedSwitch(): void {
    SettingsMgr.inst.setOpenWanSpeed(this.btnNetSet.selected)
  }

  // --- picture

  private onQualityChange(): void {
    SettingsMgr.inst.setRenderQuailty(QUALITIES[this.picCtrl.selectedIndex])
  }

  @Click('btnAntiAlias')
  protected onAntiAliasSwitch(): void {
    const { selected } = this.btnAntiAlias
    LocalStorageMgr.instance.setAntiAliasEnabled(selected)
    settingHooks.setUseHighShadow(selected ? 1 : 0)
  }

  @Click('btnFrame')
  protected onFrameRateSwitch(): void {
    this.frameAlertWin = switchFrameRate(this.btnFrame)
  }

  // --- camera

  @Click('btnNear')
  protected onNearClick(): void {
    this.cameraSlider.value = cameraValue.near
    this.applyCamera(true)
  }

  @Click('btnStandard')
  protected onStandardClick(): void {
    this.cameraSlider.value = cameraValue.standard
    this.applyCamera(true)
  }

  protected applyCamera(store: boolean): void {
    this.showCameraPreset()
    SettingsMgr.inst.setSceneScaleValue(roundedValue(this.cameraSlider), store)
  }

  private showCameraPreset(): void {
    this.cameraC.selectedIndex = CAMERA_PRESETS[roundedValue(this.cameraSlider)] ?? cameraState.empty
  }

  // --- controls

  private onJoystickModeChange(): void {
    LocalStorageMgr.instance.setJoystickMode(this.joystickModeArr[this.btnOpC.selectedIndex])
    MVCMgr.facade.sendNotification(MainNotes.JOYSTICK_MODE_CHANGE)
  }

  private applyJoystickSide(store: boolean): void {
    SettingsMgr.inst.setWheelSideDistance(roundedValue(this.joystickSlider), store)
    if (!store) this.onSideMoved(MainNotes.JOYSTICK_POS_CHANGE)
  }

  private applySkillSide(store: boolean): void {
    SettingsMgr.inst.setSkillSideDistance(roundedValue(this.skillSlider), store)
    if (!store) this.onSideMoved(MainNotes.SKILL_POS_CHANGE)
  }

  private onSideMoved(note: string): void {
    MVCMgr.facade.sendNotification(note)
    this.setOpSideDistance()
  }

  /** Both previews have the joystick's range, so that equal sliders look equal. */
  private setOpSideDistance(): void {
    const range = CommConfig.inst.wheelSideMaxDic
    this.joystickCom.width = MIN_PREVIEW_WIDTH + range * roundedShare(this.joystickSlider)
    this.skilCom.width = MIN_PREVIEW_WIDTH + range * roundedShare(this.skillSlider)
  }

  // --- tips

  /** Called for every touch on the screen around the panel. One outside the tip hides it. */
  onSettingStage({ pos }: FuiEvent): void {
    const tip = this.settingTips
    if (!tip?.visible) return
    // In battles a tap on one of the buttons comes here too, after the button has shown its tip.
    const buttons = Object.keys(TIP_ROWS).map((name) => this.getChild(name))
    tip.visible = [tip, ...buttons].some((object) => object.containsPoint(pos.x, pos.y))
  }

  /** Shows the tip above its button; a second tap hides it. */
  private showSettingTips(event: FuiEvent, name: string, id: number): void {
    event.stopPropagation()
    const row = SettingTipsConfig.inst.getTypeData(id)
    if (!row) return
    const tip = this.attachTip()
    const button = this.getChild(name)
    tip.setTipsData(row)
    tip.setPosition(button.x + (button.width - TIP_WIDTH) / 2, button.y - tip.height - TIP_GAP)
    tip.visible = !tip.visible || this.lastSettingTipsTD?.id !== id
    this.lastSettingTipsTD = row
  }

  /** Takes the shared tip into this panel; another screen of settings may have taken it meanwhile. */
  private attachTip(): SettingTips {
    const tip = SettingTipsMgr.getInstance().createTips()
    if (tip.parent !== this) {
      this.addChild(tip)
      tip.touchable = true
      tip.visible = false
    }
    this.settingTips = tip
    return tip
  }
}

/** Calls `apply` without storing while the slider moves, and with storing when it is released. */
function onSlide(slider: FuiSlider, apply: (store: boolean) => void): void {
  slider.on(FuiEvents.STATUS_CHANGED, () => apply(false))
  // A touch that the system cancels stores the value too, because it is in use already.
  for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) slider.getChild('grip').on(end, () => apply(true))
}

function roundedValue(slider: FuiSlider): number {
  return Math.round(slider.value)
}

/** From 0 to 1, in steps of 0.1. */
function roundedShare({ value, max }: FuiSlider): number {
  return Math.round((value * 10) / max) / 10
}
