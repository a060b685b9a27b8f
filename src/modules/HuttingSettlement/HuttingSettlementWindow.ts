/*
 * Shows the result of a hunting battle. onStartUp keeps the record, fills three places with the
 * teams from rankTeams and the card with the best player, then starts the transition t0, which
 * also triggers that player's voice. The back button does nothing while t0 is playing; afterwards
 * it leaves the battle with the type and mode from the kept record.
 */
import { BattleTitleId } from '#common/define/Enums'
import type { IBattleSettlement, SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { Click } from '#framework/module/bindings'
import { HuttingItem, HuttingRoleItem, rankTeams } from '#modules/HuttingSettlement/HuttingItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { MvpCard } from '#widgets/features/results/MvpCard'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { firstWithTitle, ownEntry, roundsTotalOf } from '#widgets/features/results/record'
import { exitBattle } from '#widgets/features/results/resultActions'

/**
 * Component names in the package. Only their positions matter for the children, which are called
 * item0 to item2.
 */
const TEAM_ITEMS = ['FirstItem', 'ScendItem', 'ThreeItem']

class HuntingMvpCard extends MvpCard {
  /**
   * Both parts of the card are mapped to the same child, vipBox, which is why their drawing order
   * has to be settled below.
   */
  static packageNames = { vipCom: 'vipBox', iconBox: 'vipBox' }

  override onConstruct(): void {
    super.onConstruct()
    // The avatar's frame is added to the same box when it has been loaded.
    this.vipCom.sortingOrder = 1
  }
}

/** The last screen after hunting: the three best teams, and the best player. */
export class HuttingSettlementWindow extends ResultWindow {
  private mvpCom!: MvpCard
  private bestComp!: FuiComponent

  declare private record: IBattleSettlement

  protected override initComponents(): void {
    this.registerChild('mvpCom', HuntingMvpCard)
    for (const item of ['RoleBox', 'RoleBox1']) this.registerComponent(item, HuttingRoleItem)
    for (const item of TEAM_ITEMS) this.registerComponent(item, HuttingItem)
  }

  override onStartUp({ data }: SettlementParams): void {
    this.record = data
    const teams = rankTeams(data)
    // With fewer than three teams the index finds undefined, and the item shows an empty place.
    for (const place of TEAM_ITEMS.keys()) this.getComponent<HuttingItem>(`item${place}`).setData(teams[place])
    // If nobody holds the MVP title, the player's own entry takes the card.
    const mvp = firstWithTitle(data, BattleTitleId.BATTLE_HUNTING_MVP) ?? ownEntry(data)
    const show = this.getTransition('t0')
    // The voice hook below keeps hold of one particular player, so hooks from an earlier start are
    // dropped before a new one is set.
    show.clearHooks()
    this.mvpCom.visible = mvp !== undefined
    if (!mvp) {
      Log.e('HuttingSettlement', '没有MVP！！！！！！！！！！！！！！！！！！！！！')
      // The teams are already filled at this point. Only the card, the score and the transition
      // are left out.
      return
    }
    this.mvpCom.setData(mvp, data, UIDefine.HuttingSettlement)
    this.bestComp.getChild('txt').text = roundsTotalOf(mvp)
    show.hook('voice', () => SkinSoundMgr.inst.playSound(mvp.skinId))
    show.play()
  }

  $USER_DATA_UPDATE({ data }: { data?: { followNum?: number } } = {}): void {
    // A followNum of 0 still refreshes the card; updates that don't carry the field are ignored.
    if (data?.followNum !== undefined) this.mvpCom.updateFollow()
  }

  /** After a reconnect: the answer to a tap on the button may have been lost. */
  $FRIEND_FOLLOW_UPDATE(): void {
    this.mvpCom.updateFollow()
  }

  @Click('backBtn')
  onBack(): void {
    if (this.isPlaying('t0')) return
    const { battleType, battleMode } = this.record
    exitBattle({ battleType, battleMode })
    this.closeOwnModule()
  }

  protected override clear(): void {
    this.mvpCom.clear()
  }
}
