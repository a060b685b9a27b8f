import { Config } from '#common/Config'
import { LogId } from '#common/define/enums/LogId'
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
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import type { RoleStoryVoteTypeData } from '#tables/readers/RoleStoryVoteConfig'
import { RoleStoryVoteConfig } from '#tables/readers/RoleStoryVoteConfig'
import type { SharedFinger } from '#widgets/features/roles/roleLooks'

/** The activity that shows stories; where it is only for the maker's own platforms, so is the call for authors. */
const STORY_ACTIVITY = 32
/** Share of a chapter's length. A player who has read so far is asked to vote. */
const READ_ENOUGH = 0.5

function votesFor({ roleId, storyId }: RoleStoryTypeData, option: number): number {
  return MVCMgr.roleProxy.getRolePlotVoteInfo(roleId, storyId)?.[`option${option}Num`] ?? 0
}

function recruitsHere(): boolean {
  return !ActivityConfig.inst.getTypeData(STORY_ACTIVITY, false)?.platOttarShow || Config.isShowPlatOttar
}

/** The story window's vote label, vote panel and call for authors. */
export class ChapterVotes {
  private readonly _label: FuiButton
  private readonly _recruitButton: FuiButton
  private _panel: RoleStoryVoteCom | null = null
  private _recruiting: RoleStoryRecruitAuthorWin | null = null
  private _shown: { chapter: RoleStoryTypeData; vote: RoleStoryVoteTypeData } | null = null
  private _hasOpenedItself = false

  constructor(
    private readonly _window: BaseWindow,
    private readonly _finger: SharedFinger,
  ) {
    this._label = _window.getComponent('voteLabel')
    this._recruitButton = _window.getComponent('btnRecruit')
    this._label.onClick(this._labelTapped, this)
    this._recruitButton.onClick(this._recruit, this)
    const text = _window.getComponent<FuiList>('chapterList')
    text.on(FuiEvents.SCROLL, () => this._scrolled(text.scrollPane?.percY ?? 0))
    _window.onClick(({ pos }: FuiEvent) => this._panel?.containsPoint(pos.x, pos.y) || this.hidePanel())
  }

  turnTo(chapter: RoleStoryTypeData): void {
    const vote = RoleStoryVoteConfig.inst.getRoleStoryVoteTD(chapter.roleId, chapter.storyId)
    this._shown = vote && { chapter, vote }
    this._hasOpenedItself = false
    this._label.visible = !!vote
    this._recruitButton.visible = !!vote && recruitsHere()
    if (vote) this._recruitButton.title = `${vote.topic}[size=20][color=#FFCC00][共创剧情][/color][/size]`
    this.hidePanel()
  }

  refresh(pointsAtVote: boolean): void {
    if (!this._shown) return
    const { chapter, vote } = this._shown
    let total = 0
    for (let option = 1; option <= vote.optionNum; option++) total += votesFor(chapter, option)
    this._label.title = total > 0 ? `${total}人` : ''
    this._panel?.updateVoteData((option) => votesFor(chapter, option), chapter.hasVote)
    this._finger.pointAt(this._label.getChild('fingerBox'), pointsAtVote && !chapter.hasVote)
  }

  pointAtRecruiting(points: boolean): void {
    this._finger.pointAt(this._recruitButton.getChild('fingerBox'), points)
  }

  hidePanel(): void {
    if (this._panel) this._panel.visible = false
  }

  close(): void {
    this._recruiting?.dispose()
    this._recruiting = null
  }

  private _labelTapped(event: FuiEvent): void {
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_2918)
    if (this._panel?.visible) this.hidePanel()
    else this._showPanel()
  }

  private _scrolled(part: number): void {
    if (!this._shown || this._shown.chapter.hasVote || this._hasOpenedItself || part < READ_ENOUGH) return
    this._hasOpenedItself = true
    if (!this._panel) CMD.instance.operlog(LogId.Log_2918)
    if (!this._panel?.visible) this._showPanel()
  }

  private _showPanel(): void {
    if (!this._shown) return
    const { chapter, vote } = this._shown
    this._panel ??= this._window.addChild(this._window.createObject<RoleStoryVoteCom>('voteCom')!)
    this._panel.setVoteData(vote, chapter)
    this._panel.setPosition(this._label.x - 20, this._label.y - this._panel.height - 11)
    this._panel.visible = true
    this.refresh(false)
  }

  private _recruit(): void {
    if (!this._shown) return
    this.pointAtRecruiting(false)
    this._recruiting ??= buildWindow(RoleStoryRecruitAuthorWin, UIDefine.RoleStory, 'RecruitAuthorWin')
    this._recruiting.setTopic(this._shown.vote)
    this._recruiting.show()
  }
}
