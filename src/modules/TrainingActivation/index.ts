/*
 * Opens the shared window for unlocked modes with the gym's mode and sound. The module is reported
 * as open only when that window is ready.
 */
import { SelectModeID } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import type { CommonStartUpParams } from '#framework/module/BaseModuleMediator'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { ModeUnlockWindow } from '#widgets/features/ModeUnlockWindow'

/**
 * Adds this module's start parameters to the framework's own interface, so they are typed under
 * the module's name.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    TrainingActivation: CommonStartUpParams
  }
}

/** The popup that tells once that the gym has opened. */
class TrainingActivationMediator extends MyModuleMediator<CommonStartUpParams> {
  override removeBundleWhenClose = false

  override startModule(params?: CommonStartUpParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // The window gets these by position, so their order matters: first the mode, then the sound.
    const startArgs = [SelectModeID.placeGameHuman, SoundEnum.TRAINING_OPEN]
    this.openModuleWindow(ModeUnlockWindow, 'MainWindow', { showLoading: true, startArgs, ready: () => this.dispatchModuleOpenComplete() })
  }
}

export const register = defineModule(UIDefine.TrainingActivation, TrainingActivationMediator)
