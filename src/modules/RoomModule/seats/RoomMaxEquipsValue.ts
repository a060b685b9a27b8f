import type { RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

const BEFORE_COUNT_MS = 600
const COUNT_STEP_MS = 50
const AFTER_COUNT_MS = 1000

/** A badge for the best equipment in the room: it counts up to its value and then disappears. */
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
    await this.sleep(BEFORE_COUNT_MS)
    SoundMgr.instance.playEffect(SoundEnum.DEGREE_UP)
    let shown = 0
    do {
      await this.sleep(COUNT_STEP_MS)
      shown = Math.min(value, 2 * shown + 2)
      this.equipValue.text = shown
    } while (shown < value)
    await this.sleep(AFTER_COUNT_MS)
    SoundMgr.instance.playEffect(SoundEnum.CompletionValue_end)
    this.getTransition('t1').play(() => this.resetData())
  }
}
