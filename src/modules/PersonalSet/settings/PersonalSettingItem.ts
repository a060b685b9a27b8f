import { Config } from '#common/Config'
import { FrameRate, LikeSound, RenderQuailty } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MyJoystickMode } from '#common/define/MyJoystickMode'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { BattleSettingCom } from '#services/settings/BattleSettingCom'
import { BaseSoundMgr } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

/** Middle of the sliders for joystick and skill buttons. */
const MIDDLE = 50
const FULL_SCENE_SCALE = 100

/** The settings that can also be changed in a battle, and a button that resets them. */
export class PersonalSettingItem extends BattleSettingCom {
  initData(): void {
    this.resetUI()
    this.setData()
  }

  /** Without a scene that could show the change, the value is only applied when the slider is released. */
  protected override applyCamera(store: boolean): void {
    if (store) super.applyCamera(true)
  }

  /** Resets all settings except the network speed-up. */
  restoreDefaults(): void {
    const [sounds, stored, battle] = [SoundMgr.instance, LocalStorageMgr.instance, SettingsMgr.inst]
    sounds.resumeEffectSound(true)
    sounds.setEffectsVolume(BaseSoundMgr.EFFECT_VOLUME, true)
    sounds.resumeMusic(true)
    sounds.setMusicVolume(BaseSoundMgr.BG_VOLUME, true)
    stored.setLikeSound(LikeSound.OPEN)

    stored.setFrameRateLocalStorage(Config.isPhone ? FrameRate.FRAME_30 : FrameRate.FRAME_60)
    stored.setAntiAliasEnabled(!Config.isPhone)
    battle.setRenderQuailty(Config.isPhone ? RenderQuailty.MID : RenderQuailty.HIght)
    battle.setSceneScaleValue(FULL_SCENE_SCALE, true)

    stored.setJoystickMode(MyJoystickMode.Normal)
    battle.setWheelSideDistance(MIDDLE, true)
    battle.setSkillSideDistance(MIDDLE, true)
    MVCMgr.facade.sendNotification(MainNotes.JOYSTICK_MODE_CHANGE)
    this.setData()
  }
}
