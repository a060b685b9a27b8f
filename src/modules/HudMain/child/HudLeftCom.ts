import { DebugValue } from '#common/DebugValue'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UserInfo } from '#models/vo/UserInfo'
import { HudHintCom } from '#modules/HudMain/child/HudHintCom'
import { HudLocalEvent } from '#modules/HudMain/HudLocalEvent'
import { HudHintType } from '#modules/HudMain/HudMainEnums'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { globals } from '#platform/util/globals'

type Counts = Partial<Pick<UserInfo, 'newFansNum' | 'newLikeNum' | 'giftData'>>

/** The hints at new fans, likes and charm. There is one for each kind, with the newest at the bottom. They slide in one after another. */
export class HudLeftCom extends MyFuiComponent {
  private static readonly HINT_LEN_LIMIT = 2

  private readonly events = LocalEventDispatcher.getInst(UIDefine.HudMain)
  /** Counts by kind that haven't been shown yet, in the order of their arrival. */
  private readonly queue = new Map<HudHintType, number>()
  private readonly slots: (HudHintCom | null)[] = []
  private readonly pool: HudHintCom[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.events.addEventListener(HudLocalEvent.HINT_MOVE_COMPLETE, this.processQueue, this)
    if (DebugValue.isDebug) globals.publish('testHudHint', () => this.testHudHint())
  }

  initView(): void {
    this.updateUserData(GlobalValue.userInfo)
  }

  updateUserData({ newFansNum, newLikeNum, giftData }: Counts): void {
    const counts = [
      [HudHintType.FANS, newFansNum],
      [HudHintType.LIKE, newLikeNum],
      [HudHintType.GIFT, giftData?.newCharm],
    ] as const
    for (const [type, num] of counts) if (num !== undefined) this.queue.set(type, num)
    this.processQueue()
  }

  /** The positions depend on the screen's height. */
  onResize(): void {
    for (const hint of this.slots) hint?.onResize()
  }

  /** All hints are moved before the callbacks run, because the next hint is shown only if no other is moving. */
  override onUpdate(dt: number): void {
    super.onUpdate(dt)
    if (this.numChildren === 0) return
    for (const done of this.pool.map((hint) => hint.step(dt))) done?.()
  }

  private processQueue(): void {
    for (const [type, num] of this.queue) {
      if (this.pool.some((hint) => hint.isTweening && !hint.isHiding)) return
      this.queue.delete(type)
      const shown = this.slots.find((hint) => hint?.type === type)
      if (!num) shown?.hide()
      else if (shown) shown.setData(type, num)
      else {
        const hint = this.addChild(this.freeHint())
        hint.setData(type, num)
        this.insert(hint, 0)
      }
    }
  }

  /** The hints in this slot and above it move up. */
  private insert(hint: HudHintCom, slot: number): void {
    if (slot >= HudLeftCom.HINT_LEN_LIMIT) {
      hint.hide()
      return
    }
    const before = this.slots[slot]
    if (before) this.insert(before, slot + 1)
    this.slots[slot] = hint
    hint.posIndex = slot
    if (slot === 0) hint.show()
    else hint.updatePos()
  }

  private freeHint(): HudHintCom {
    const free = this.pool.find((hint) => !hint.visible)
    if (free) return free
    const hint = FuiPackage.create(UIDefine.HudMain, 'HintCom', HudHintCom)!
    hint.beforeHide = () => {
      this.slots[hint.posIndex] = null
    }
    this.pool.push(hint)
    Log.d('HudLeftCom', '创建提示: ', this.pool)
    return hint
  }

  /** For testers: adds new fans, likes and charm every two seconds. */
  private testHudHint(): void {
    let count = 1
    this.schedule(() => {
      count += 3
      MVCMgr.facade.sendNotification(MainNotes.USER_DATA_UPDATE, { data: { newFansNum: count } })
      MVCMgr.facade.sendNotification(MainNotes.USER_DATA_UPDATE, { data: { newLikeNum: count } })
      MVCMgr.facade.sendNotification(MainNotes.USER_DATA_UPDATE_CHARM, { oldData: 0, newData: count })
    }, 2000)
  }

  override dispose(): void {
    this.events.removeEventListener(HudLocalEvent.HINT_MOVE_COMPLETE, this.processQueue, this)
    for (const hint of this.pool.splice(0)) hint.dispose()
    super.dispose()
  }
}
