/*
 * Runs the voting side of the story window: a label with the total of votes, a panel of options
 * above it and a button that calls for authors. showChapter sets the chapter and its vote, which
 * later taps, scrolls and refreshes read; without a vote the panel stays shut. The panel and the
 * recruiting window are built at first use and then kept. showChapter doesn't count votes, so its
 * caller has to follow it with refresh.
 */
import { Config } from '#common/Config'
import { ActivityId, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { buildWindow } from '#framework/module/OwnedWindow'
import type { RoleStoryVoteCom } from '#modules/RoleStory/child/RoleStoryVoteCom'
import { RoleStoryRecruitAuthorWin } from '#modules/RoleStory/RoleStoryRecruitAuthorWin'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import type { RoleStoryVoteTypeData } from '#tables/readers/RoleStoryVoteConfig'
import { RoleStoryVoteConfig } from '#tables/readers/RoleStoryVoteConfig'
import type { SharedFinger } from '#widgets/features/roles/roleLooks'

/** The share of a chapter after which the player is asked to vote. */
const VOTE_PROMPT_SHARE = 0.5

/**
 * The field's name is built from the option's number, so option 2 is read from option2Num. A
 * chapter without a vote record counts as 0.
 */
function votesFor({ roleId, storyId }: RoleStoryTypeData, option: number): number {
  return MVCMgr.roleProxy.getRolePlotVoteInfo(roleId, storyId)?.[`option${option}Num`] ?? 0
}

/** If the activity that shows stories is limited to the maker's own platforms, the call for authors is, too. */
function isRecruitingAllowed(): boolean {
  return !ActivityConfig.inst.getTypeData(ActivityId.Story, false)?.platOttarShow || Config.isShowPlatOttar
}

/** The story window's vote label, vote panel and call for authors. */
export class ChapterVotes {
  private readonly label: FuiButton
  private readonly recruitButton: FuiButton
  private panel: RoleStoryVoteCom | null = null
  private recruitWindow: RoleStoryRecruitAuthorWin | null = null
  private shown: { chapter: RoleStoryTypeData; vote: RoleStoryVoteTypeData } | null = null
  /**
   * Set once scrolling has opened the panel, so that a player who closes it isn't asked again
   * before the next showChapter.
   */
  private hasOpenedItself = false

  constructor(
    private readonly window: BaseWindow,
    private readonly finger: SharedFinger,
  ) {
    this.label = window.getComponent('voteLabel')
    this.recruitButton = window.getComponent('btnRecruit')
    this.label.onClick(this.onLabelTap, this)
    this.recruitButton.onClick(this.recruit, this)
    const text = window.getComponent<FuiList>('chapterList')
    text.on(FuiEvents.SCROLL, () => this.onScroll(text.scrollPane?.percY ?? 0))
    window.onClick(({ pos }: FuiEvent) => {
      if (!this.panel?.containsPoint(pos.x, pos.y)) this.hidePanel()
    })
  }

  showChapter(chapter: RoleStoryTypeData): void {
    const vote = RoleStoryVoteConfig.inst.getRoleStoryVoteTD(chapter.roleId, chapter.storyId)
    this.shown = vote && { chapter, vote }
    this.hasOpenedItself = false
    this.label.visible = !!vote
    this.recruitButton.visible = !!vote && isRecruitingAllowed()
    if (vote) this.recruitButton.title = tagged`${Tagged.of(vote.topic)}[size=20][color=#FFCC00][共创剧情][/color][/size]`
    this.hidePanel()
  }

  /**
   * Options count from 1: with three of them and 4, 0 and 2 votes the label reads 6人, while a
   * total of 0 leaves it blank. isPanelNew hands the chapter to the panel, which then keeps the
   * counts hidden from a player who hasn't voted.
   */
  refresh(pointsAtVote: boolean, isPanelNew = false): void {
    if (!this.shown) return
    const { chapter, vote } = this.shown
    let total = 0
    for (let option = 1; option <= vote.optionNum; option++) total += votesFor(chapter, option)
    this.label.title = total > 0 ? `${total}人` : ''
    this.panel?.updateVoteData((option) => votesFor(chapter, option), isPanelNew ? chapter : null)
    this.finger.pointAt(this.label.getChild('fingerBox'), pointsAtVote && !chapter.hasVote)
  }

  pointAtRecruiting(points: boolean): void {
    this.finger.pointAt(this.recruitButton.getChild('fingerBox'), points)
  }

  hidePanel(): void {
    if (this.panel) this.panel.visible = false
  }

  /**
   * Dropping the reference lets recruit build a new window later, and makes a second call
   * harmless.
   */
  close(): void {
    this.recruitWindow?.dispose()
    this.recruitWindow = null
  }

  private onLabelTap(event: FuiEvent): void {
    // Otherwise the tap would bubble up to the window's handler, which would at once hide the
    // panel just opened, because the label lies outside it.
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_2918)
    if (this.panel?.visible) this.hidePanel()
    else this.showPanel()
  }

  private onScroll(part: number): void {
    if (!this.shown || this.shown.chapter.hasVote || this.hasOpenedItself || part < VOTE_PROMPT_SHARE) return
    this.hasOpenedItself = true
    // Written only while no panel has been built, so a prompt in a later chapter adds no further
    // entry.
    if (!this.panel) CMD.instance.operlog(LogId.Log_2918)
    if (!this.panel?.visible) this.showPanel()
  }

  private showPanel(): void {
    if (!this.shown) return
    const { chapter, vote } = this.shown
    this.panel ??= this.window.addChild(this.window.createObject<RoleStoryVoteCom>('voteCom')!)
    this.panel.setVoteData(vote, chapter)
    // Has to follow setVoteData, which sizes the panel to its options. With the label at y 600 and
    // a panel 200 high, y becomes 389 and the panel ends 11 above the label.
    this.panel.setPosition(this.label.x - 20, this.label.y - this.panel.height - 11)
    this.panel.visible = true
    this.refresh(false, true)
  }

  private recruit(): void {
    if (!this.shown) return
    this.pointAtRecruiting(false)
    this.recruitWindow ??= buildWindow(RoleStoryRecruitAuthorWin, UIDefine.RoleStory, 'RecruitAuthorWin')
    this.recruitWindow.setTopic(this.shown.vote)
    this.recruitWindow.show()
  }
}
