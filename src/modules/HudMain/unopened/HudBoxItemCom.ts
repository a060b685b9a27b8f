import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { BoxConfig, waitText } from '#tables/readers/BoxConfig'
import { Formula } from '#tables/unopened/Formula'
import { CountdownText } from '#widgets/features/CountdownText'

enum SlotStatus {
  EMPTY,
  FREE_BOX,
  BOX,
}

/** One slot of `HudBoxCom`. The box that the player should unlock or open next is highlighted. */
export class HudBoxItemCom extends MyFuiComponent {
  box: BoxInfo | null = null
  slot = 0
  listIndex = 0

  @Controller('status') private statusC!: FuiController
  @Controller('box') private boxC!: FuiController
  @Controller('smoney', 'comBoxText2') private smoneyC!: FuiController
  private comLight!: FuiComponent
  private comBoxText!: FuiComponent
  private labBoxTime!: FuiTextField
  private labBoxText!: FuiTextField
  private labBoxSMoney!: FuiTextField
  private countdown?: CountdownText = undefined

  static create(box: BoxInfo | null, slot: number, listIndex: number, isFree = false): HudBoxItemCom {
    const item = FuiPackage.create(UIDefine.HudMain, '主界面宝箱', HudBoxItemCom)!
    item.box = box
    item.slot = slot
    item.listIndex = listIndex
    item.statusC.selectedIndex = box ? SlotStatus.BOX : isFree ? SlotStatus.FREE_BOX : SlotStatus.EMPTY
    item.touchable = box !== null || isFree
    item.comLight.visible = false
    if (box) item.boxC.selectedPage = String(BoxConfig.inst.getTypeData(box.id)?.boxType)
    return item
  }

  override onFrame(): void {
    const { box } = this
    if (!box) return
    const state = MVCMgr.userProxy.getBoxState(box)
    this.smoneyC.selectedIndex = state === BoxState.UNLOCKING
    if (state === BoxState.UNLOCKING) {
      this.labBoxSMoney.text = Formula.getUnlockSmoney(box)
      this.countdown ??= new CountdownText(this.labBoxTime)
      this.countdown.update(box.time!)
      this.showState(this.labBoxTime.text, '立即打开', false)
    } else if (state === BoxState.READY) this.showState('', '点击开启', slotsIn(BoxState.READY)[0] === this.slot)
    else {
      const isBlocked = slotsIn(BoxState.UNLOCKING).length > 0
      this.showState(waitText(BoxConfig.inst.getTypeData(box.id)?.cd ?? 0), isBlocked ? '未解锁' : '点击解锁', nextToUnlock() === this.slot)
    }
  }

  private showState(time: string, words: string, isNext: boolean): void {
    this.labBoxTime.text = time
    this.labBoxText.text = words
    this.comLight.visible = isNext
    const breathing = this.comBoxText.getTransition('t0')
    if (!isNext) breathing.stop()
    else if (!breathing.playing) breathing.play(null, -1)
  }
}

function slotsIn(state: BoxState): number[] {
  const { boxList } = GlobalValue.userInfo
  return Object.keys(boxList)
    .map(Number)
    .filter((slot) => MVCMgr.userProxy.getBoxState(boxList[slot]) === state)
}

/** The slot with the best box; of equal ones the first. undefined while any box is unlocking or ready. */
function nextToUnlock(): number | undefined {
  const { boxList } = GlobalValue.userInfo
  const waiting = slotsIn(BoxState.WAITING)
  return waiting.length === Object.keys(boxList).length ? waiting.sort((a, b) => boxList[b].id - boxList[a].id)[0] : undefined
}
