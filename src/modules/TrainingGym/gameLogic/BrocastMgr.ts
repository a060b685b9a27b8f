import { BundleDefine, FixType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { xCentredAt } from '#framework/ui/centred'
import { BannerPlace } from '#modules/TrainingGym/gameLogic/BannerPlace'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingCofferBox } from '#modules/TrainingGym/gameLogic/TrainingCofferBox'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import { BattleTipAnimConfig } from '#tables/readers/BattleTipAnimConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Rows of the table of announcements. */
enum Tip {
  GhostProp = 1,
  Out,
  Kill,
  Relive,
  CofferFull,
  CofferOpened,
}

/** In battle time. Banners at the top are shown this long if others are waiting. */
const SHORT_BANNER_MS = 1000
/** In battle time. */
const CENTRE_BANNER_MS = 2000
/** After this the mark of the eliminated hero goes out. */
const MARK_DELAY_SECONDS = 0.25
/** The status that the first opening of a coffer in a battle gives. */
const FIRST_OPENER_STATUS = 201_001

const child = (view: FuiComponent, name: string) => view.getChild<FuiComponent>(name)

/** The banners over the map. Their times are battle times, so they run at the replay's speed. */
export class BrocastMgr {
  /** Both are set by the replay panel. */
  uiContainer: FuiComponent | null = null
  brocastPos: Vec2 = { x: 0, y: 0 }
  private readonly top = new BannerPlace()
  private readonly centre = new BannerPlace()
  /** Banners that are filled again for each showing, by their package item. */
  private readonly reusableViews = new Map<string, FuiComponent>()

  constructor(private readonly gym: Pick<TrainingControler, 'isGhostTraining' | 'heroList' | 'cofferBoxList'>) {}

  ghostPropBrocast({ name }: { name: string }): void {
    this.addTipToQueue(Tip.GhostProp, 'GhostPropBrocast', (view) => {
      child(view, 'mcComp').getChild('nameTxt').text = name
    })
  }

  outBrocast(victim: Hero): void {
    this.addTipToQueue(Tip.Out, 'OutBrocast', (view) => {
      for (const hero of this.gym.heroList.filter(({ fiveElements }) => fiveElements)) {
        const mark = child(child(view, 'content'), `five${hero.fiveElements}`)
        if (hero === victim) mark.getTransition('t0').play(null, 1, MARK_DELAY_SECONDS)
        else if (hero.isOver) mark.getTransition('t1').play()
      }
    })
  }

  killBrocast(killer: Hero, victim: Hero): void {
    const { killNum } = killer
    this.addTipToQueue(Tip.Kill, 'KillBrocast', (view) => {
      child(view, 'indexComp').getChild('numTxt').text = killNum
      view.getChild('indexTxt').text = victim.index
    })
  }

  reliveBrocast(rescuer: Hero, rescued: Hero): void {
    this.addTipToQueue(Tip.Relive, 'ReliveBrocast', (view) => {
      view.getChild('indexTxt0').text = rescuer.index
      view.getChild('indexTxt1').text = rescued.index
    })
  }

  cofferBoxOpen3(color: number): void {
    this.addTipToQueue(Tip.CofferFull, `openMc${color}`)
  }

  /** The counts are those of this opening: other players may open coffers while the banner waits. */
  cofferBoxOpen1(opener: Hero | undefined, { color, openTimes }: TrainingCofferBox): void {
    const combo = opener?.openSafeBoxCnt ?? 0
    const isFirstOfAll = this.gym.cofferBoxList.reduce((sum, coffer) => sum + coffer.openTimes, 0) === 1
    this.addTipToQueue(Tip.CofferOpened, 'CofferOpenedBrocast', (view) => {
      selectPage(child(view, 'colorComp'), 'color', color - 1)
      selectPageIfThere(child(view, 'colorComp'), 'step', openTimes)
      if (!opener) return
      const [textBox, avatar] = [child(view, 'bgCom'), child(view, 'avatarComp')]
      selectPageIfThere(textBox, 'openCnt', combo > 1 ? combo : Number(!isFirstOfAll))
      textBox.getChild('txtCombo').text = combo
      textBox.getChild('txtBuff').text = StatusConfig.inst.getTypeData(FIRST_OPENER_STATUS, false)?.statusProps?.[0]?.[1]
      selectPage(avatar, 'c1', 1)
      avatar.getChild('numTxt').text = opener.index
      showPicture(child(avatar, 'box'), BundleDefine.SKIN_LARGE_IMG, firstSkinOf(opener.roleId)?.smallIcon ?? '').setFixed(FixType.NO_BORDER)
    })
  }

  /** Called in every slice of the clock. Each time at most one banner is added to the screen. */
  update(): void {
    const { top, centre } = this
    if (top.showNext() || centre.showNext() || top.isHiding) return
    if (top.shown) {
      const next = top.queue[0]
      if (next?.priority < top.shown.priority || top.shownFor > (next ? SHORT_BANNER_MS : top.shown.duration)) top.hide()
    }
    if (centre.shown && !centre.isHiding && centre.shownFor > CENTRE_BANNER_MS) centre.hide()
  }

  dispose(): void {
    this.top.clear()
    this.centre.clear()
    for (const view of this.reusableViews.values()) view.dispose()
    this.reusableViews.clear()
  }

  /** A banner without `fill` is built again each time. Banners without a priority for the trained camp are ignored. */
  private addTipToQueue(id: Tip, item: string, fill?: (view: FuiComponent) => void): void {
    const row = BattleTipAnimConfig.inst.getTypeData(id)
    const priority = this.gym.isGhostTraining ? row?.ghostPriority : row?.humanPriority
    if (!row || typeof priority !== 'number') return
    const { queue } = row.pos === 0 ? this.top : this.centre
    queue.push({ priority, duration: row.duration, isOneOff: !fill, build: () => this.build(item, fill) })
    if (row.pos === 0) queue.sort((a, b) => a.priority - b.priority)
  }

  private build(item: string, fill?: (view: FuiComponent) => void): FuiComponent | null {
    if (!this.uiContainer || this.uiContainer.isDisposed) return null
    const view = this.reusableViews.get(item) ?? FuiPackage.create<FuiComponent>(UIDefine.TrainingGym, item)
    if (!view) return null
    if (fill) this.reusableViews.set(item, view)
    fill?.(view)
    view.touchable = false
    view.setPosition(xCentredAt(this.brocastPos.x, view), this.brocastPos.y)
    return this.uiContainer.addChild(view)
  }
}
