import { SoundEnum } from '#common/define/SoundEnum'
import { MVCMgr } from '#framework/MVCMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

export interface OpeningParams {
  /** Numbers of two faces: of the doll that opens, and of the one inside. */
  start: number
  end: number
  /** Of the popup queue: its entry ends with the animation. */
  delayCookie?: number
  cb?(): void
}

const FACES = 4

export function otherFace(face: number): number {
  return (face + 1 + Math.floor(Math.random() * (FACES - 1))) % FACES
}

/** A doll shakes, makes faces, and gives way to the next one. */
export class Activity23OpenWindow extends MyModuleWindow {
  private com!: FuiComponent
  private comFace1!: FuiComponent
  private comFace2!: FuiComponent

  override onStartUp({ start, end, delayCookie, cb }: OpeningParams): void {
    SoundMgr.instance.playEffect(SoundEnum.DOLL_OPEN)
    selectPage(this.comFace1, 'face', start)
    selectPage(this.comFace2, 'face', end)
    this.com.getTransition('t0').play()
    this.unScheduleAll()
    this.scheduleOnce(() => this.schedule(this.changeFace, 100, this), 1000)
    this.scheduleOnce(() => this.unschedule(this.changeFace, this), 2000)
    this.scheduleOnce(() => {
      this.dispose()
      MVCMgr.delayProxy.delDelayNotice(delayCookie)
      cb?.()
    }, 3000)
  }

  private changeFace(): void {
    selectPage(this.comFace1, 'face', otherFace(this.comFace1.getController('face').selectedIndex))
  }
}
