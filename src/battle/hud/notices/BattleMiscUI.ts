/*
 * Receives the battle's announcements and prompts and passes them to a tip queue or to panels that
 * it hosts. Most public methods check whether the message applies to this mode or player, then
 * either queue a tip built by TipKinds or show a panel and give it data. Evaluations and rule
 * cards wait in lists of their own, which OnEcsUpdate empties one by one as their panel becomes
 * free. The same update drives the map window, the timed panels and the tips. The map window is
 * made in the constructor and reused at each opening.
 */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { BoxComp } from '#battle/comps/BoxComp'
import { InViewKnowColor, isHumanGuide } from '#battle/context/battleKind'
import { bindToHudKey } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { EvaluatePush, LikePush, RuleHintPush } from '#battle/define/pushes'
import type { BattleData, Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { MapSelectPosUI } from '#battle/hud/minimap/MapSelectPosUI'
import type { BattleForceNetUI } from '#battle/hud/minimap/network/BattleForceNetUI'
import type { BattleEscapeDoorUI } from '#battle/hud/notices/cards/BattleEscapeDoorUI'
import type { BattleFreeCntTipUI } from '#battle/hud/notices/cards/BattleFreeCntTipUI'
import type { BattleKillKnowColorUI, Reveal } from '#battle/hud/notices/cards/BattleKillKnowColorUI'
import { markRevealed } from '#battle/hud/notices/cards/BattleKillKnowColorUI'
import type { BattleNewPlayerSpecRuleUI } from '#battle/hud/notices/cards/BattleNewPlayerSpecRuleUI'
import type { BattleSkillHintUI } from '#battle/hud/notices/cards/BattleSkillHintUI'
import type { BattleGuanCaiGetUI } from '#battle/hud/notices/coffin/BattleGuanCaiGetUI'
import type { BattleGuanCaiItemUI } from '#battle/hud/notices/coffin/BattleGuanCaiItemUI'
import type { BattleOpenGuanCaiUI } from '#battle/hud/notices/coffin/BattleOpenGuanCaiUI'
import { DownedHints } from '#battle/hud/notices/hub/DownedHints'
import { HostedPanels } from '#battle/hud/notices/hub/HostedPanels'
import { HuntingOutPanel } from '#battle/hud/notices/hub/HuntingOutPanel'
import { centredAt, fitScreen, leftAt, rightAt } from '#battle/hud/notices/pieces/views'
import { enqueue } from '#battle/hud/notices/pieces/waiting'
import type { BattleEvaluateUI } from '#battle/hud/notices/scores/BattleEvaluateUI'
import { TipKinds } from '#battle/hud/notices/tips/TipKinds'
import { TipQueue } from '#battle/hud/notices/tips/TipQueue'
import type { BattleDuwuPromptUI } from '#battle/hud/notices/warnings/BattleDuwuPromptUI'
import { BattlePlugPkgName, GameModeID, OpenMapType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'

const { BattleGroundUI, BronzeTip, CofeBoxOpen, KnowFiveColor, NewPlayerSpecRuleUI, guanCaiUI } = BattlePlugPkgName

/** Values of `OutWhoUIType` in the instance table: who is told of an elimination. */
const TELL_ALL = 1
const TELL_THE_ELIMINATED = 2
/** The rule hint with this id has a panel of its own. */
const HEARTBEAT_HINT = 52

/** The HUD's topmost layer, also called the hub. It shows the announcements, and owns the map window and the panels that come and go. */
export class BattleMiscUI extends BaseBattleUI {
  readonly tips = new TipQueue(this)
  /**
   * Has to be initialised before the fields below, which receive it or add their panels to it.
   * Fields are initialised in the order in which they are written.
   */
  private readonly panels = new HostedPanels(this)
  private readonly kinds = new TipKinds(this.panels)
  private readonly downedHints = new DownedHints(this.panels)
  private readonly huntingOut = new HuntingOutPanel(this.panels)

  private readonly mapSelectPosUI = this.panels.add<MapSelectPosUI>('MapSelectPosUI')
  private readonly evaluation = this.panels.add<BattleEvaluateUI>('EvaluateUI', centredAt(-110))
  private readonly fogPrompt = this.panels.add<BattleDuwuPromptUI>('DuwuPromptUI', centredAt(140), BattleGroundUI)
  private readonly mobileData = this.panels.add<BattleForceNetUI>('forceNetUI', leftAt(400))
  private readonly coffinDialog = this.panels.add<BattleOpenGuanCaiUI>('skin', fitScreen, guanCaiUI)
  private readonly coffinItems = this.panels.add<BattleGuanCaiItemUI>('GetGift', centredAt(140), guanCaiUI)
  private readonly coffinMonster = this.panels.add<BattleGuanCaiGetUI>('DaZhongZi', centredAt(140), guanCaiUI)
  private readonly elementLesson = this.panels.add<BattleKillKnowColorUI>('KnowFiveUI', fitScreen, KnowFiveColor)
  private readonly escapeCountdown = this.panels.add<BattleEscapeDoorUI>('EscapeDoorUI', rightAt(80), CofeBoxOpen)
  private readonly hintCard = this.panels.add<BattleSkillHintUI>('SkillHintUI', rightAt(110, 90))
  private readonly ruleCard = this.panels.add<BattleNewPlayerSpecRuleUI>('NewPlayerSpecRuleUI', leftAt(330), NewPlayerSpecRuleUI)
  private readonly heartbeatTip = this.panels.add<BattleFreeCntTipUI>('HumanXinTiao', centredAt(-100), BronzeTip)
  /**
   * The panels that need nothing but the elapsed time at each update. The rule card is left out
   * because updateRuleCards drives it together with its waiting list.
   */
  private readonly timed = [this.coffinItems, this.coffinMonster, this.escapeCountdown, this.heartbeatTip, this.mobileData, this.hintCard]

  /**
   * Taken from the front, so evaluations appear in the order of the list.
   */
  private readonly m_pEvaluateDataList: EvaluatePush[] = []
  /**
   * Taken from the end, unlike the evaluations.
   */
  private readonly m_pNewPlayerSpecRuleData: number[] = []

  constructor() {
    super()
    this.opaque = false
    // Relies on the field initialisers, which have run once super() has returned.
    this.createMapWindow()
  }

  /**
   * Goes through current, so a panel that doesn't exist is skipped and isn't created just to be
   * updated.
   */
  override OnEcsUpdate(elapsed: number, engineTime: number): void {
    this.mapSelectPosUI.current?.OnEcsUpdate(elapsed, engineTime)
    for (let i = 0; i < this.timed.length; i++) this.timed[i].current?.OnEcsUpdate(elapsed)
    this.tips.update()
    this.downedHints.update()
    this.updateRuleCards(elapsed)
    this.updateEvaluations()
    // Repeated at every update of the settlement, so a coffin dialog that is opened during it is
    // hidden again too.
    if (GlobalValue.isInSettlement) this.hideGuanCaiUI()
  }

  clearAllTip(): void {
    this.tips.clear()
    this.mapSelectPosUI.current?.hide()
  }

  /**
   * Goes further than clearAllTip: the element lesson is reset as well, if its panel exists.
   */
  restAllUI(): void {
    this.clearAllTip()
    this.elementLesson.current?.reset()
  }

  override dispose(): void {
    // A second call does nothing. The tips and panels are released before the layer that holds
    // them.
    if (this.isDisposed) return
    this.tips.clear()
    this.panels.dispose()
    super.dispose()
  }

  // --- announcements

  GhostUseItem(item: ItemTypeData): void {
    this.tips.addTipToQueue(this.kinds.ghostUsedItem(item))
  }

  WhoKillWho(attacker: Id, target: Id, damageType = -1): void {
    this.tips.addTipToQueue(this.kinds.downed({ attacker, target, damageType }))
  }

  /**
   * The instance table decides who learns of it. With TELL_ALL everybody gets the tip, and perhaps
   * the one about speed. With TELL_THE_ELIMINATED only the viewed user sees a panel, and only when
   * he is the target. Any other value, or a missing row, shows nothing.
   */
  WhoOutWho(attacker: Id, target: Id, damageType = -1): void {
    const audience = CombatApi.battleProxy.instanceTypeData?.OutWhoUIType
    if (audience === TELL_ALL) {
      this.tips.addTipToQueue(this.kinds.eliminated({ attacker, target, damageType }))
      this.humanOpenSpeedUp(target)
    } else if (audience === TELL_THE_ELIMINATED && isViewedUser(target)) this.huntingThreekill()
  }

  humanOpenSpeedUp(eliminated: Id): void {
    // Only an explicit false turns this off; a mode without the setting shows the tip.
    if (CombatApi.battleProxy.instanceTypeData?.isShowOpenSpeedUp !== false) this.tips.addTipToQueue(this.kinds.speedUp(eliminated))
  }

  huntingThreekill(): void {
    this.huntingOut.huntingThreekill()
  }

  hideHuntingThreekill(): void {
    this.huntingClose()
  }

  huntingClose(): void {
    this.huntingOut.huntingClose()
  }

  WhoRescuedWho(rescuer: Id, rescued: Id): void {
    this.tips.addTipToQueue(this.kinds.rescued(rescuer, rescued))
  }

  WhoOpenUI(opener: Id, coffer: BoxComp): void {
    if (!isHumanGuide()) this.tips.addTipToQueue(this.kinds.cofferOpened(opener, coffer))
  }

  addCofeBoxOpen(color: number): void {
    if (CombatApi.battleProxy.showAllOpen) this.tips.addTipToQueue(this.kinds.cofferFull(color))
  }

  showLike(like: LikePush): void {
    this.tips.addTipToQueue(this.kinds.like(like))
  }

  OpenThree(): void {
    this.tips.addTipToQueue(this.kinds.thirdOpening())
  }

  ghostKillTask(): void {
    this.tips.addTipToQueue(this.kinds.manyDowned())
  }

  remainTimePrompt(minutes: number): void {
    this.tips.addTipToQueue(this.kinds.minutesLeft(minutes))
  }

  // --- prompts

  showCureMc(isShown: boolean, page = 1): void {
    // Once the player is out of the game, calls to hide are ignored here as well.
    if (GlobalValue.isOutGame) return
    if (isShown) this.downedHints.showCure(page)
    else this.downedHints.hideCure()
  }

  /**
   * Dropped when the player is out of the game or the mode turns evaluations off explicitly.
   * Otherwise the record joins the list, and the immediate update lets it appear without waiting
   * for the next frame if the panel is free.
   */
  OnGetEvaluate(record: EvaluatePush): void {
    if (GlobalValue.isOutGame || CombatApi.battleProxy.instanceTypeData?.showEvaluate === false) return
    enqueue(this.m_pEvaluateDataList, record)
    this.updateEvaluations()
  }

  private updateEvaluations(): void {
    // One evaluation at a time: the next one waits until the panel is no longer visible. Without
    // this, setData would overwrite a record that is still being shown.
    if (this.m_pEvaluateDataList.length === 0 || this.evaluation.current?.visible) return
    const record = this.m_pEvaluateDataList.shift()
    this.evaluation.show()?.setData(record)
  }

  duWuPrompt(text: string): void {
    this.fogPrompt.show()?.setData(text)
  }

  callForeNet(): void {
    this.mobileData.showOnce()
  }

  callEscapeDoor(): void {
    // The setting is tested first, so a hidden escape door doesn't use up showOnce. The prompt
    // below is added only when showOnce reports success.
    if (CombatApi.hideEscapeDoor || !this.escapeCountdown.showOnce()) return
    CombatApi.hud(EcsDefine.HUD_PROMPT_UI)?.addInfo(CombatDefine.PROMPT_TYPE_ESCAPE_DOOR, GlobalValue.userInfo.userID)
  }

  // --- coffins

  showOpenGuanCaiUI(coffin: CoreEntity): void {
    this.coffinDialog.show()?.setData(coffin)
  }

  hideGuanCaiUI(): void {
    this.coffinDialog.hide()
  }

  showGuanCaiItemUI(opener: Id, itemIds: readonly number[]): void {
    this.coffinItems.show()?.setData(opener, itemIds)
  }

  showJianShiCome(): void {
    this.coffinMonster.show()
    // Played whether or not the panel could be shown.
    SoundMgr.instance.playEffect(SoundEnum.JianShiShow)
  }

  // --- lessons

  showKnowFive(reveal: Reveal | null | undefined): void {
    // In a mode where InViewKnowColor holds there is no lesson, and the reveal isn't marked here
    // either.
    if (!reveal || InViewKnowColor()) return
    const panel = this.elementLesson.show()
    if (panel) panel.onSetData(reveal)
    else markRevealed(reveal)
  }

  showSkillHintUI({ id }: { id: number }): void {
    // Id 0 means no hint, and nothing is shown while another user is being watched. This call
    // names the layer's parent as the place for the card, falling back to the layer itself.
    if (id && !GlobalValue.watchUserId) this.hintCard.show(this.parent ?? this)?.setData(id)
  }

  showNewPlayerRuleHint(hint: RuleHintPush): void {
    if (!hint.id || GlobalValue.watchUserId) return
    // Hint 52 goes to the heartbeat panel. Any other needs a table row with a url and uses the
    // same card as showSkillHintUI; without one it is dropped.
    if (hint.id === HEARTBEAT_HINT) this.callFreeCntTip()
    else if (NewPlayerSpecRuleConfig.inst.getTypeData(hint.id, false)?.url) this.hintCard.show()?.setNewPlayerRuleHint(hint)
  }

  callFreeCntTip(): void {
    this.heartbeatTip.showOnce()
  }

  addNewPlayerSpecRuleData(ruleId: number): void {
    const { humanNomalCnt, ghostGameCnt } = GlobalValue.userInfo.getModeData(GameModeID.free)
    // One low count is enough. If both limits were 10, a humanNomalCnt of 30 with a ghostGameCnt
    // of 4 would still count as new. A count equal to the limit is included.
    const isNew = humanNomalCnt <= GlobalDefine.newPlayerMatchCnt || ghostGameCnt <= GlobalDefine.ghostPlayerMatchCnt
    if (isNew && !GlobalValue.watchUserId) enqueue(this.m_pNewPlayerSpecRuleData, ruleId)
  }

  /** The newest rule is shown first, because it is about what has just happened. */
  private updateRuleCards(elapsed: number): void {
    const waiting = this.m_pNewPlayerSpecRuleData
    // While the card has a parent it is on display and only gets its time. Once it is gone, the
    // next rule is taken: from a list of 5 and 8, rule 8 is shown first, then 5.
    if (this.ruleCard.current?.parent) this.ruleCard.current.OnEcsUpdate(elapsed)
    else if (waiting.length > 0) this.ruleCard.show()?.setData(waiting.pop() ?? 0)
  }

  // --- the map window

  openMap4Signal(snapshot: BattleData | null, type: OpenMapType): void {
    // The window is shown before it gets its data and type. If it can't be provided, the call ends
    // without effect.
    const map = this.openMapSelectPosUI()
    if (!map) return
    map.setData(snapshot)
    map.type = type
  }

  openMap4DebugTransport(snapshot: BattleData | null): void {
    this.openMap4Signal(snapshot, OpenMapType.DEBUG_SEND)
  }

  openMap4Skill(skill: BattleSkillInfo, extra: { title?: string } | null, type: OpenMapType): void {
    // Hands the skill's id to showUI as the opener; openings for signals pass none.
    const map = this.openMapSelectPosUI(skill.skillId)
    if (!map) return
    map.setSkillInfo(skill)
    map.type = type
    map.setExData(extra)
  }

  openMapSelectPosUI(opener?: number): MapSelectPosUI | null {
    // The single way in for signals, skills and direct openings, so showUI runs at each of them,
    // even if the window already exists.
    const map = this.mapSelectPosUI.show()
    map?.showUI(opener)
    return map
  }

  setMapHideOffOrOn({ hide }: { hide?: unknown }): void {
    // A message without hide counts as false, and a window that doesn't exist isn't created for
    // it.
    this.mapSelectPosUI.current?.hideOffOrOn(Boolean(hide))
  }

  /** Made before it is first opened, because its views need every mark from the start. */
  private createMapWindow(): void {
    const map = this.mapSelectPosUI.get()
    if (!map) return
    map.name = 'MapSelectPosUI'
    FuiUtil.adaptScreenSafeArea(map)
    CombatApi.creator.createUIEntity(map, EcsDefine.HUD_MAP_SELECT_POS_UI)
    // The layer gets its size before the map does. The relation added last then lets the map
    // follow later changes of the layer's size.
    fitScreen(this)
    fitScreen(map)
    map.addRelation(this, 'size')
  }
}

bindToHudKey(BattleMiscUI, EcsDefine.HUD_MISC_UI)
