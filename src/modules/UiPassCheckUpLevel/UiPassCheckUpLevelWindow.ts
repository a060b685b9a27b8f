/*
 * Shows the level just reached and whether it brought a reward. onStartUp works out which level
 * the reward button will open, and both buttons finish through end of the base class.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { PassCheckUpLevelOpenParams } from '#modules/UiPassCheckUpLevel/Celebration'
import { Celebration } from '#modules/UiPassCheckUpLevel/Celebration'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

const IGNORE_TAPS_MS = 1000

/** Announces the new level. A button opens the first of its new rewards. */
export class UiPassCheckUpLevelWindow extends Celebration {
  private openLevel = 0

  override onStartUp(params: PassCheckUpLevelOpenParams = {}): void {
    const model = PassCheckModel.inst
    const [oldLevel, level] = [params.oldLevel || 1, params.level || model.pass.level]
    // Looks above the old level and up to the new one: from 3 to 5 it tests levels 4 and 5 and
    // takes the first match in list order. Advanced rows count only if the player has the advanced
    // pass.
    const reward = model.getLevelTdList().find((row) => row.level > oldLevel && row.level <= level && (!row.advance || model.pass.adv))
    // Without a match the new level itself is kept.
    this.openLevel = reward?.level ?? level
    selectPage(this, 'isGetC', !!reward)
    for (const name of ['labelLevel', 'labelUpLevel']) this.uiCom.getChild(name).text = level
    this.begin(params, SoundEnum.rankUp, IGNORE_TAPS_MS)
  }

  @Click('btnIknow')
  onDismiss(): void {
    this.end()
  }

  @Click('btnGetReward')
  onGetReward(): void {
    ModuleMgr.openModule(UIDefine.PassCheck, false, { openLevel: this.openLevel })
    this.end()
  }
}
