/*
 * Presents the rise of a role's score once: picture and old score first, then a sound, the count,
 * and a closing transition after which the component hides itself. `setData` starts the whole run,
 * and `reset` is both its first step and its last. The timers, the count and the two transitions
 * belong to one run at a time, so a new call replaces a run that is still going.
 */
import { BundleDefine } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { OldRoleInfo } from '#models/RoleProxy'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CountUp } from '#widgets/features/results/CountUp'
import { BOTTOM_RIGHT, showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const SOUND_MS = 800
const COUNT_AFTER_MS = 1000
const COUNT_MS = 1000

/** Shows a role that wears the upgraded piece, and counts its score up. */
export class ItemUpdateFinishDegree extends MyFuiComponent {
  private txtDegree!: FuiObject
  private rolePos!: FuiComponent
  private readonly countUp = new CountUp()

  setData({ id, typeData, equipsValue: to }: RoleInfo, { equipsValue: from }: OldRoleInfo): void {
    this.reset()
    showPicture(this.rolePos.getChild('box'), BundleDefine.ROLE_STORY, id, BOTTOM_RIGHT)
    selectPage(this, 'ctrlRoleType', typeData.type)
    // `share` goes from 0 to 1. From 1000 to 1500, a share of 0.5 writes 1250; rounding down keeps
    // whole numbers.
    const write = (share: number) => {
      this.txtDegree.text = Math.floor(from + (to - from) * share)
    }
    write(0)
    this.visible = true
    this.getTransition('t0').play()
    this.scheduleOnce(() => SoundMgr.instance.playEffect(SoundEnum.DEGREE_UP), SOUND_MS)
    this.scheduleOnce(() => this.countUp.run(COUNT_MS / 1000, write, () => this.getTransition('t1').play(() => this.reset())), COUNT_AFTER_MS)
  }

  /**
   * A timer left from an earlier role would otherwise start its sound or count during the new run.
   */
  reset(): void {
    this.visible = false
    this.unScheduleAll()
    this.countUp.stop()
    for (const name of ['t0', 't1']) this.getTransition(name).stop(false)
  }

  /**
   * Stops the count first, so that no later step writes to `txtDegree` of a disposed component.
   */
  override dispose(): void {
    this.countUp.stop()
    super.dispose()
  }
}
