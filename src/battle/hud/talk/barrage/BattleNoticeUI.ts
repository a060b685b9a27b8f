/*
 * Turns chat lines, coffer openings and winning streaks into notices, and takes them back when
 * they are done. Chat and coffers go to createItem at once, while streaks wait in delayedInfoList
 * until OnEcsUpdate releases them one by one. createItem takes a notice from the pool or makes
 * one, gives it a lane and adds it to m_pList; recover undoes this and returns it to the pool
 * under its name. A notice is therefore either in m_pList or in uiPool, and dispose has to empty
 * both.
 */
import { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { Id } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import { NoticeReport } from '#battle/hud/talk/barrage/NoticeReport'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { passedTime } from '#common/BattleTime'
import { BattleBarrageType, BattleChatChannel, RECOMMEND_TYPE, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'

/** The item of each kind of notice. That of chat depends on the mode, so it is in the instance table. */
const ITEMS: Partial<Record<BattleBarrageType, string>> = {
  [BattleBarrageType.OPEN_HALLWAY]: 'BattleNoticeOpenCoffer',
  [BattleBarrageType.AUDIENCE_TV_RECOMMEND]: 'AudienceTVRecommendNoticeItem',
  [BattleBarrageType.KNOW_HALLWAY]: 'BattleNoticeServerImgFontItem',
}

const LANE_HEIGHT = 60
/** With more notices, the oldest is removed. */
const MAX_NOTICES = 24
const COFFER_SILENCE_MS = 3000
/** Battle times between which winning streaks are announced, and the time between two of them. */
const STREAKS = { from: 1000, until: 16_000, every: 1000 }

const infoOf = (fields: Partial<BattleBarrageInfo>): BattleBarrageInfo => Object.assign(new BattleBarrageInfo(), fields)

/** The lanes in which chat and notices fly from right to left. */
export class BattleNoticeUI extends BaseBattleUI {
  /** Oldest first. */
  private readonly m_pList: NoticeItemBase[] = []
  /** By item name. */
  private readonly uiPool = new Map<string, NoticeItemBase[]>()
  /** By user: the battle time until which his coffers aren't announced again. */
  private readonly m_pUserDic = new Map<string, number>()
  private delayedInfoList: BattleBarrageInfo[] = []
  /**
   * Starts at 0, so the first streak appears in the frame in which the streaks are checked.
   */
  private delayedNextTime = 0
  private hasCheckedStreaks = false
  private report!: NoticeReport

  override onConstruct(): void {
    super.onConstruct()
    this.report = new NoticeReport(this)
  }

  addBarrageNotice(line: Partial<BattleBarrageInfo>): void {
    const battle = CombatApi.battleProxy
    const info = infoOf(line)
    if (!battle.chat.isChatChannelAvaliable(info.channel) || battle.chat.isChatChannelBlocked[info.channel]) return
    // The name is looked up only if the line came without one.
    info.userName ||= battle.getRoleInfo(info.userID)?.userName ?? ''
    this.createItem(info)
  }

  addCofferNotice({ userID, boxId }: { userID: Id; boxId: Id }): void {
    const battle = CombatApi.battleProxy
    if (GlobalValue.isOutGame || battle.getMyRoleInfo()?.roleType === RoleType.GHOST) return
    if ((this.m_pUserDic.get(String(userID)) ?? 0) > passedTime()) return
    // An opening at 10000 silences this user until 13000: one at 12999 is dropped, one at 13000 is
    // announced.
    this.m_pUserDic.set(String(userID), passedTime() + COFFER_SILENCE_MS)
    const box = CombatApi.creator.getEntity(boxId)
    const role = battle.getRoleInfo(userID)
    if (box?.type !== EntityType.CofferBox || !role) return
    const desc = `${role.index}号正在开启${CombatDefine.FIVE_NAME[box.boxComp?.color ?? 0]}玄关`
    const barrageType = BattleBarrageType.OPEN_HALLWAY
    this.createItem(infoOf({ channel: BattleChatChannel.Camp, barrageType, userID: role.userID, userName: role.userName, param: { titleTxt: '' }, desc }))
  }

  /** Takes away the players' lines; other notices of that channel stay. */
  closeBarrageNotice(channel: BattleChatChannel): void {
    const isClosed = (info: BattleBarrageInfo) => info.channel === channel && info.barrageType === BattleBarrageType.BARRAGE
    // filter makes a new array, so recover can remove notices from m_pList during the loop.
    for (const notice of this.m_pList.filter(({ barrageInfo }) => isClosed(barrageInfo))) this.recover(notice)
    this.delayedInfoList = this.delayedInfoList.filter((info) => !isClosed(info))
  }

  onMvcModuleClosed(moduleId: string): void {
    if (moduleId === UIDefine.Complain) this.report.clearReportStatus()
  }

  /** Called when the battle restarts. */
  rest(): void {
    this.m_pUserDic.clear()
    // Goes through a copy, because recover shortens m_pList.
    for (const notice of [...this.m_pList]) this.recover(notice)
  }

  override OnEcsUpdate(elapsed: number): void {
    const time = passedTime()
    if (!this.hasCheckedStreaks && time > STREAKS.from) this.checkStreaks(time)
    // Backwards, so that removing a notice doesn't make the loop skip its neighbour.
    for (let i = this.m_pList.length - 1; i >= 0; i--) {
      const notice = this.m_pList[i]
      if (notice.waitingRecover) this.recover(notice)
      else notice.update(elapsed)
    }
    const waiting = time > this.delayedNextTime ? this.delayedInfoList.shift() : undefined
    if (!waiting) return
    this.delayedNextTime = time + STREAKS.every
    this.createItem(waiting)
  }

  override dispose(): void {
    // Pooled notices have been taken from their parent, so they are disposed here by hand.
    for (const notice of [...this.m_pList.splice(0), ...[...this.uiPool.values()].flat()]) notice.dispose()
    this.uiPool.clear()
    super.dispose()
  }

  private checkStreaks(time: number): void {
    // Set before the conditions, so the check happens once even if it announces nothing. A viewer
    // whose first update comes at 20000 is past STREAKS.until and sees no streaks.
    this.hasCheckedStreaks = true
    if (time > STREAKS.until || GlobalValue.isAudience || GlobalValue.isOutGame) return
    const recommended = CombatApi.battleProxy.roles.filter((role) => role.audienceTVrecommendTypes?.includes(RECOMMEND_TYPE.winningStreak))
    this.delayedInfoList.push(...recommended.map(streakNotice))
  }

  private createItem(info: BattleBarrageInfo): void {
    const chatItem = CombatApi.battleProxy.instanceTypeData?.noticeResName ?? 'BattleNoticeItem'
    const item = info.barrageType === BattleBarrageType.BARRAGE ? chatItem : ITEMS[info.barrageType]
    // A kind that has no entry in ITEMS is dropped silently.
    if (!item || GlobalValue.isOutGame) return
    // A notice that is being reported is spared, and the second oldest goes instead. This comes
    // before the pool is asked, so the removed notice can be used again at once.
    if (this.m_pList.length >= MAX_NOTICES) this.recover(this.m_pList[this.m_pList[0].isReporting ? 1 : 0])
    const notice = this.uiPool.get(item)?.pop() ?? this.newNotice(item)
    if (!notice) return
    notice.init()
    notice.setData(info)
    // The lane is chosen before the notice joins m_pList; otherwise the y left from its last use
    // would make a lane look taken.
    notice.y = this.getItemPos()
    this.m_pList.push(this.addChild(notice))
    this.report.log(info)
  }

  private newNotice(item: string): NoticeItemBase | null {
    const notice = createBattleUi<NoticeItemBase>(item)
    if (!notice) return null
    // recover files the notice under this name, so it must equal the key with which createItem
    // asks the pool.
    notice.name = item
    notice.onReportRequest = (pressed) => this.report.showReport(pressed)
    return notice
  }

  /** An empty lane, else one whose last notice is completely on the screen, else the first. */
  private getItemPos(): number {
    // A height of 200 gives ceil(140 / 60) * 60 = 180, so lanes begin at 0, 60, 120 and 180.
    const lastLane = LANE_HEIGHT * Math.ceil((this.height - LANE_HEIGHT) / LANE_HEIGHT)
    for (let y = 0; y <= lastLane; y += LANE_HEIGHT) if (!this.m_pList.some((notice) => notice.y === y)) return y
    const { width } = GlobalValue.getScreenSize()
    for (let y = 0; y < lastLane; y += LANE_HEIGHT) {
      // On a screen 1280 wide, a notice 300 wide qualifies once its x is below 980.
      const leader = this.m_pList.find((notice) => notice.y === y && !notice.hasNext && width - notice.x > notice.myWidth)
      if (!leader) continue
      // Marks the notice as followed, so that it can't offer its lane a second time while the new
      // one is still coming in.
      leader.hasNext = true
      return y
    }
    return 0
  }

  /**
   * The notice must be in m_pList: for a stranger indexOf gives -1, and splice would then remove
   * the last notice.
   */
  private recover(notice: NoticeItemBase): void {
    this.report.release(notice)
    this.m_pList.splice(this.m_pList.indexOf(notice), 1)
    notice.removeFromParent()
    const pool = this.uiPool.get(notice.name)
    if (pool) pool.push(notice)
    else this.uiPool.set(notice.name, [notice])
  }
}

/** The notice names the streak that the player will have if he wins this battle. */
function streakNotice({ userID, userName, roleType, index, humanWinningStreak, ghostWinningStreak }: BattleRoleInfo): BattleBarrageInfo {
  const isHuman = roleType === RoleType.HUMAN
  // A streak of 5 gives wins = 6 and ctrlColor 2. The page stays 0 up to 4 wins and stops at 3
  // from 7 wins on.
  const wins = (isHuman ? humanWinningStreak : ghostWinningStreak) + 1
  const roleTxt = isHuman ? `${index}号五行者` : '审判者'
  return infoOf({
    barrageType: BattleBarrageType.AUDIENCE_TV_RECOMMEND,
    userID,
    userName,
    param: { roleTxt, ctrlColor: Math.max(0, Math.min(wins - 4, 3)) },
    desc: `${wins}连胜!`,
    desc4report: `${roleTxt}被推荐到连胜观战，挑战${wins}连胜!`,
  })
}

bindToBattleChild(BattleNoticeUI, 'UISkin', 'noticeUI')
