import type { RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

/** ms */
const BEFORE_COUNT = 600
const COUNT_STEP = 50
const AFTER_COUNT = 1000

/** Counts the value of the best equipment in the room up, and goes. */
export class RoomMaxEquipsValue extends MyFuiComponent {
  private com!: FuiComponent
  private equipValue!: FuiTextField
  private disappearCom!: FuiComponent

  setEquipsValue(roleType: RoleType, value: number, x = 0): void {
    this.resetData()
    selectPage(this.com, 'roleTypeC', roleType)
    this.equipValue.text = ''
    this.disappearCom.x = x
    this.touchable = false
    this.visible = true
    SoundMgr.instance.playEffect(SoundEnum.CompletionValue_start)
    this.getTransition('t0').play()
    void this.countUp(value)
  }

  resetData(): void {
    this.visible = false
    this.unScheduleAll()
  }

  private async countUp(value: number): Promise<void> {
    await this.sleep(BEFORE_COUNT)
    SoundMgr.instance.playEffect(SoundEnum.DEGREE_UP)
    let shown = 0
    do {
      await this.sleep(COUNT_STEP)
      shown = Math.min(value, 2 * shown + 2)
      this.equipValue.text = shown
    } while (shown < value)
    await this.sleep(AFTER_COUNT)
    SoundMgr.instance.playEffect(SoundEnum.CompletionValue_end)
    this.getTransition('t1').play(() => this.resetData())
  }
}
