/*
 * Loads the package of hints on demand, keeps one component for each kind and puts it on a layer
 * once it is filled. The public methods check their data and then go through `show`, which loads,
 * finds or makes the component, fills it and adds it. A queue cookie is handed to the component if
 * that works and is released here if it doesn't, so that the queue can't get stuck. At the end the
 * class is published through `above` and `modelHooks`, for code that doesn't import it.
 */
import { above } from '#common/above'
import type { CustomizeType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { addPackage, withFolder } from '#framework/load/bundles'
import { MVCMgr } from '#framework/MVCMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { modelHooks } from '#models/modelHooks'
import { reportError } from '#platform/engine/current'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiClass } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { TreasureConfig } from '#tables/readers/TreasureConfig'
import { ChatHintCom } from '#widgets/hints/ChatHintCom'
import { CustomizeHintCom } from '#widgets/hints/CustomizeHintCom'
import { DoubleExpHintCom } from '#widgets/hints/DoubleExpHintCom'
import { ExpHintCom, ExpHintState } from '#widgets/hints/ExpHintCom'
import type { AnnouncedGift } from '#widgets/hints/GiftAnnounceHintCom'
import { GiftAnnounceHintCom } from '#widgets/hints/GiftAnnounceHintCom'
import { HintType } from '#widgets/hints/HintType'
import type { ExpGain } from '#widgets/hints/hintParts'
import { LevelRewardHintItemBox } from '#widgets/hints/LevelRewardHintItemBox'
import { PassCheckExpCom } from '#widgets/hints/PassCheckExpCom'
import { SendGiftHintCom } from '#widgets/hints/SendGiftHintCom'
import { SkinHintCom } from '#widgets/hints/SkinHintCom'

const BUNDLE = 'hint'

/** The item of each kind, and its class. */
const kinds = {
  [HintType.Chating]: ['ChatHintCom', ChatHintCom],
  [HintType.ExpCard]: ['ExpHintCom', ExpHintCom],
  [HintType.SkinCard]: ['SkinHintCom', SkinHintCom],
  [HintType.DoubleExpCard]: ['DoubleExpHintCom', DoubleExpHintCom],
  [HintType.PassCheckExp]: ['PassCheckExpCom', PassCheckExpCom],
  [HintType.SendGift]: ['SendGiftHintCom', SendGiftHintCom],
  [HintType.GiftAnnounce]: ['GiftAnnounceHintCom', GiftAnnounceHintCom],
  [HintType.Customize]: ['CustomizeHintCom', CustomizeHintCom],
} as const

type Kind = keyof typeof kinds
/**
 * Ties each kind to the instance type of its class, so that `getHint` and the `fill` callbacks are
 * checked against the right `initData`.
 */
type Hints = { [K in Kind]: InstanceType<(typeof kinds)[K][1]> }

interface RoleExp {
  id: number
  level: number
  exp: number
}

/**
 * Shows the lobby's short popups about things that have just happened. There is one component of each kind; showing it
 * again replaces its content. Callers whose hint must not overlap others use the popup queue, and pass its cookie on.
 */
export class HintMgr {
  private static _instance: HintMgr | undefined

  static get instance(): HintMgr {
    HintMgr._instance ??= new HintMgr()
    return HintMgr._instance
  }

  /**
   * Closed hints stay here for reuse, and a disposed one stays until `getHint` replaces it.
   */
  readonly _curHintObj: Partial<Hints> = {}

  get curHintCount(): number {
    return Object.keys(this._curHintObj).length
  }

  /** false: the package couldn't be loaded; the next call tries again. */
  async checkPkgAdded(): Promise<boolean> {
    // A hint can be made only from the loaded package, so one entry is proof enough that it is
    // there.
    if (this.curHintCount > 0) return true
    const error = await new Promise<Error | null>((done) => {
      // Success and failure both resolve the promise: with the result of `addPackage`, or with the
      // error of the folder. The caller therefore gets false instead of an exception.
      withFolder(BUNDLE, '', (bundle) => done(addPackage(bundle, '', UIDefine.CommHint, 'ChatHintCom')), done)
    })
    if (error) Log.e('HintMgr', `Hint包加载失败: ${error.message}`)
    else FuiUtil.setExtension(UIDefine.CommHint, 'LevelRewardHintItemBox', LevelRewardHintItemBox)
    return !error
  }

  /** To be called when the package is loaded. Makes a new hint when the old one was disposed with its window. */
  getHint<K extends Kind>(kind: K): Hints[K] {
    const known = this._curHintObj[kind]
    if (known && !known.isDisposed) return known
    // The wider tuple type loses the link between kind and class, hence the cast below. An entry
    // in `kinds` must name the item that fits its class.
    const [item, type]: readonly [string, FuiClass<FuiComponent>] = kinds[kind]
    const hint = FuiUtil.createExObject(UIDefine.CommHint, item, type) as Hints[K]
    hint.name = item
    this._curHintObj[kind] = hint
    return hint
  }

  async showChatHint(conversation: Parameters<ChatHintCom['initData']>[0]): Promise<void> {
    await this.show(HintType.Chating, undefined, (hint) => hint.initData(conversation))
  }

  /** Does nothing after a level-up, because that has its own screens. */
  async showExpDiff(before?: RoleExp | null, after?: RoleExp | null): Promise<void> {
    // Both states are expected to belong to the same role; their IDs aren't compared.
    if (!before || !after || after.level > before.level) return
    const total = ({ level, exp }: RoleExp) => RoleLevelUpExpConfig.inst.getTotalExp(level, exp)
    // Compares totals, not the experience within a level: totals of 1240 and 1265 give +25. A
    // difference of 0 or less shows nothing.
    const addExp = total(after) - total(before)
    if (addExp > 0) await this.showExpHint(ExpHintState.EXP, RoleConfig.inst.getTypeData(after.id), { addExp, level: after.level })
  }

  async showExpHint(state: ExpHintState, role: RoleTypeData | null, gain: ExpGain, point?: Vec2 | null): Promise<void> {
    await this.show(HintType.ExpCard, undefined, (hint) => hint.initData(state, role, gain, point))
  }

  async showPassCheckExpHint(gain: ExpGain, point?: Vec2 | null, cookie?: number): Promise<void> {
    // The cookie goes two ways: `show` releases it if the hint fails, and the hint keeps it until
    // its own end.
    await this.show(HintType.PassCheckExp, cookie, (hint) => hint.initData(gain, point, cookie))
  }

  /** `days`: 0 or less for a gift for ever. */
  async showSkinHint(skinId: number, days = 0, cookie?: number): Promise<void> {
    // `SkinHintCom.initData` relies on the row being there, so an unknown skin has to stop here
    // and give its queue entry back.
    if (!RoleSkinConfig.inst.getTypeData(skinId)) return releaseQueueEntry(cookie)
    const isShown = await this.show(HintType.SkinCard, cookie, (hint) => hint.initData(skinId, days, cookie))
    // Sent after the hint is on its layer, and not at all if it failed. The hint sends the
    // matching SKIN_HINT_CLOSE itself.
    if (isShown) MVCMgr.facade.sendNotification(MainNotes.SHOW_SKIN_HINT, { skinId })
  }

  async showDoubleExpHint(page: number): Promise<void> {
    await this.show(HintType.DoubleExpCard, undefined, (hint) => hint.initData(page))
  }

  /** `heroism`: what the gift has added to `totalHeroism`. */
  async showSendGiftHint(giftID: number, num: number, heroism: number, totalHeroism: number, cookie?: number): Promise<void> {
    await this.show(HintType.SendGift, cookie, (hint) => hint.initData(giftID, num, heroism, totalHeroism, cookie))
  }

  async showGiftAnnounceHint(gift: AnnouncedGift, cookie?: number): Promise<void> {
    await this.show(HintType.GiftAnnounce, cookie, (hint) => hint.initData(gift, cookie))
  }

  /** Only customizations from the treasure draw have a picture for this hint. */
  async showCustomizeHint(customizeID: number, customizeType: CustomizeType, cookie?: number): Promise<void> {
    // Compares just the first customization of each prize's bonus; prizes without one are passed
    // over.
    const picture = TreasureConfig.inst.getList().find((prize) => prize.bonus?.customizeList?.[0]?.id === customizeID)?.bigRes
    if (!picture) return releaseQueueEntry(cookie)
    await this.show(HintType.Customize, cookie, (hint) => hint.initData(customizeID, customizeType, picture, cookie))
  }

  /** Called when the player's data has changed. */
  updateUserData(): void {
    const hint = this._curHintObj[HintType.SkinCard]
    // A closed hint is still known but has no parent. It needs no refresh, because `initData`
    // chooses the page anew when it is shown again.
    if (hint?.parent) hint.updateUserData()
  }

  /**
   * Resolves to true once the hint is on its layer. Errors are reported and not thrown, so callers
   * need no handler of their own, but must look at the result if they go on from it.
   */
  private async show<K extends Kind>(kind: K, cookie: number | undefined, fill: (hint: Hints[K]) => void): Promise<boolean> {
    try {
      if (await this.checkPkgAdded()) {
        const hint = this.getHint(kind)
        const { windowLayer, gameMessageLayer } = MyLayerMgr.instance
        // The experience hint goes to the window layer, all the other kinds to the layer for game
        // messages.
        const layer = kind === HintType.ExpCard ? windowLayer : gameMessageLayer
        // Filled before it is added, so if `fill` throws, a hint that wasn't visible stays out of
        // the layer and the cookie is released below.
        fill(hint)
        layer.addChild(hint)
        return true
      }
    } catch (error) {
      reportError(error)
    }
    // Reached after a failed load as well as after an error.
    releaseQueueEntry(cookie)
    return false
  }
}

/** Releases the popup queue if a hint can't be shown. */
function releaseQueueEntry(cookie: number | undefined): void {
  // Hints shown outside the queue have no cookie; undefined and 0 both count as none.
  if (cookie) MVCMgr.delayProxy.delDelayNotice(cookie)
}

declare module '#common/above' {
  interface Above {
    HintMgr: typeof HintMgr
  }
}
above.HintMgr = HintMgr
// The arrow functions look up `instance` when they are called, so importing the module doesn't
// create the manager yet.
modelHooks.refreshHints = () => HintMgr.instance.updateUserData()
modelHooks.showPassCheckExpHint = (gain) => HintMgr.instance.showPassCheckExpHint(gain)
