/*
 * Holds the running score countdowns and shows each as a ring in a list. Adding, removing and
 * expiry go through `refresh`, which keeps the entries, the number of rings and the panel's
 * visibility in step; only a renewed countdown is replaced in place. `OnEcsUpdate` redraws the
 * rings, drops finished countdowns, and clears the panel when the viewed hero changes or has the
 * ghost state.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule, isViewedUser } from '#battle/context/player'
import type { BattlePushes, EvaluateCountdownPush } from '#battle/define/pushes'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleEvaluateCountItem } from '#battle/hud/notices/scores/BattleEvaluateCountItem'
import { BattleTime } from '#common/BattleTime'
import { BattlePlugPkgName, GameModeID } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPage } from '#widgets/selectPage'

type Trigger = BattlePushes['BATTLE_EVALUATE_CLEAR_COUNTDOWN']

/** The rings are explained this many times in a player's first hunt. */
const MAX_EXPLANATIONS = 4

/**
 * The finishing frame still counts: a countdown to frame 200 is full at 200 and is dropped at 201.
 */
const isRunning = ({ finishFrameId }: EvaluateCountdownPush) => finishFrameId >= BattleTime.inst.frameID

/** The points that a hider is about to earn, a ring for each. */
export class BattleEvaluateCountUI extends BaseBattleUI {
  private entries: EvaluateCountdownPush[] = []
  private list!: FuiList
  /**
   * The hero who was viewed when the panel came into view; the rings belong to that one.
   */
  private viewerKey = ''
  private timesExplained = 0

  override onConstruct(): void {
    super.onConstruct()
    this.list = this.getChild('list')
    this.list.itemRenderer = (index, ring: BattleEvaluateCountItem) => ring.setData(this.entries[index])
  }

  addData(countdown: EvaluateCountdownPush): void {
    Log.d('BattleEvaluateCountUI', `添加：${countdown.triggerId}`)
    const at = this.indexOf(countdown)
    if (at < 0) {
      this.refresh([...this.entries, countdown])
      return
    }
    // The ring keeps its place, and the others aren't rendered again.
    this.entries[at] = countdown
    this.list.getChildAt<BattleEvaluateCountItem>(at)?.setData(countdown)
  }

  /** Without an `evaluateId` the countdown is found by the trigger alone. */
  removeData(trigger: Trigger): void {
    Log.d('BattleEvaluateCountUI', `移除：${trigger.triggerId}`)
    const at = this.indexOf(trigger)
    if (at >= 0) this.refresh(this.entries.filter((_, index) => index !== at))
  }

  override OnEcsUpdate(): void {
    if (!this.visible) return
    const viewer = CombatApi.viewEntity
    // Without a viewer the rings stay as they are.
    if (viewer && (viewer.key !== this.viewerKey || hasRule(viewer, StatusDefine.STATUS_TYPE_GHOST_STATE))) this.refresh([])
    for (const ring of this.list.children) (ring as BattleEvaluateCountItem).update()
    // `every` is true for an empty list, so this refreshes only if a countdown has finished.
    if (!this.entries.every(isRunning)) this.refresh(this.entries.filter(isRunning))
  }

  private indexOf({ triggerId, evaluateId }: Trigger): number {
    // Ids of the trigger are compared as text. A missing `evaluateId` is replaced by the entry's
    // own, which makes that half of the test true.
    return this.entries.findIndex((entry) => String(entry.triggerId) === String(triggerId) && entry.evaluateId === (evaluateId ?? entry.evaluateId))
  }

  private refresh(entries: EvaluateCountdownPush[]): void {
    // Has to be read before `visible` is set below.
    const comesIntoView = entries.length > 0 && !this.visible
    const explains = comesIntoView && this.timesExplained < MAX_EXPLANATIONS && isOwnFirstHunt()
    if (comesIntoView) this.viewerKey = CombatApi.viewEntity?.key ?? ''
    if (explains) this.timesExplained++
    // The list's renderer reads `entries`, so they must be in place before the number of items
    // changes.
    this.entries = entries
    this.list.numItems = entries.length
    this.visible = entries.length > 0
    // A later refresh of the visible panel, such as for a second ring, selects the page without
    // the explanation.
    selectPage(this, 'c1', explains)
  }
}

function isOwnFirstHunt(): boolean {
  const user = GlobalValue.userInfo
  // Viewing another user doesn't use up an explanation.
  return isViewedUser(user.userID) && !user.getModeData(GameModeID.hunting).totalGameCnt
}

bindToBattleUi(BattleEvaluateCountUI, BattlePlugPkgName.HuntingUI, 'EvaluateCountUI')
