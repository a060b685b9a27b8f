/*
 * Shows a role's story one chapter at a time, with paging, a reward to claim and, through
 * ChapterVotes, a vote. onStartUp loads the role's chapters and picks one; showChapter then
 * redraws each part for it, and paging takes the same path. Flags such as hasGetReward and hasVote
 * are read from the chapter record at each redraw instead of being copied into the window, so an
 * update event needs no more than showClaimed.
 */
import { BundleDefine, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ChapterVotes } from '#modules/RoleStory/ChapterVotes'
import { RoleStoryContent } from '#modules/RoleStory/child/RoleStoryContent'
import { RoleStoryRewardItem } from '#modules/RoleStory/child/RoleStoryRewardItem'
import { RoleStoryVoteCom } from '#modules/RoleStory/child/RoleStoryVoteCom'
import { RoleStoryVoteItem } from '#modules/RoleStory/child/RoleStoryVoteItem'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleConfig, roleLevel } from '#tables/readers/RoleConfig'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { SharedFinger } from '#widgets/features/roles/roleLooks'
import { showChapterLocked } from '#widgets/features/roles/showChapterLocked'
import { BOTTOM, showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export interface RoleStoryOpenParams {
  roleID: number
  /**
   * Counts from 1 within the role's chapters.
   */
  storyId: number
  /** A finger points to the call for authors, to the reward, or to the vote. */
  showFinger?: boolean
  getReward?: boolean
  canVote?: boolean
}

const REWARD_WIDTH = 86

/** Pages of the paging buttons' "btnC". */
const LAST = { open: 0, none: 1 }
/**
 * The two buttons number their pages differently: page 1 means that there is no chapter on
 * btnLast, but an open one on btnNext.
 */
const NEXT = { open: 1, none: 2 }

/** Shows one chapter, with its reward and its vote. */
export class RoleStoryWindow extends MyModuleWindow {
  private imgBox!: FuiComponent
  private txtChapter!: FuiObject
  private chapterList!: FuiList
  private rewardList!: FuiList
  private btnGet!: FuiButton
  private btnLast!: FuiButton
  private btnNext!: FuiButton
  private readonly finger = new SharedFinger()
  private votes: ChapterVotes | undefined = undefined
  private chapters: readonly RoleStoryTypeData[] = []
  private chapter!: RoleStoryTypeData
  private pointsAt: Pick<RoleStoryOpenParams, 'getReward' | 'canVote'> = {}

  protected override initComponents(): void {
    this.registerComponent('StoryContent', RoleStoryContent)
    this.registerComponent('RewardItem', RoleStoryRewardItem)
    this.registerComponent('voteCom', RoleStoryVoteCom)
    this.registerComponent('voteItem', RoleStoryVoteItem)
  }

  protected override initView(): void {
    super.initView()
    // Else a tap on a long text would take the reader back to its first line.
    this.chapterList.scrollItemToViewOnClick = false
    // ChapterVotes looks up its label, button and list while it is being built, so the window's
    // view must exist by now.
    this.votes = new ChapterVotes(this, this.finger)
  }

  override onStartUp({ roleID, storyId, showFinger = false, getReward, canVote }: RoleStoryOpenParams): void {
    this.chapters = RoleStoryConfig.inst.getRoleStoryList(roleID)
    this.pointsAt = { getReward, canVote }
    // Chapter 3 is element 2. An id outside the list gives undefined, and the window closes
    // instead of standing there empty.
    const chapter = this.chapters[storyId - 1]
    if (!chapter) {
      this.onClose()
      return
    }
    this.showChapter(chapter)
    // Comes last, because showChapter has already addressed the same finger for the reward and the
    // vote.
    this.votes?.pointAtRecruiting(showFinger)
  }

  $UPDATE_ROLE_STORY(): void {
    this.showClaimed()
  }

  /**
   * Counts from before the break may be out of date, so they are requested again, and the panel
   * closes instead of going on showing the old ones.
   */
  $CLIENT_POMELO_RECONET_SUCCESS(): void {
    PlayerHandler.instance.getRolePlotVotes(this.chapter.roleId)
    this.votes?.hidePanel()
  }

  /**
   * The chapter is stored first, because showRewards, showClaimed and the getters behind
   * showPaging read it from the field. The votes must get it before showRewards, which ends in
   * votes.refresh and would otherwise count the former chapter's votes.
   */
  private showChapter(chapter: RoleStoryTypeData): void {
    this.chapter = chapter
    this.txtChapter.text = `第${chapter.storyId}章 ${chapter.chapterName}`
    this.chapterList.getChildAt<RoleStoryContent>(0)?.setContent(chapter)
    // The list is the same for all chapters, so without this a new one would begin at the offset
    // where the former one was left.
    this.chapterList.scrollPane?.scrollToTop()
    showPicture(this.imgBox, BundleDefine.ROLE_STORY, chapter.chart, BOTTOM)
    this.votes?.showChapter(chapter)
    this.showRewards()
    this.showPaging()
  }

  // --- the reward

  private showRewards(): void {
    const { rewardList } = this
    const items = RewardUtil.analysisBonus(this.chapter.storyBonus) ?? []
    this.btnGet.visible = items.length > 0
    rewardList.visible = items.length > 0
    // Setting numItems draws the cells, so the renderer with this chapter's items has to be in
    // place before it.
    rewardList.itemRenderer = (index, cell: RoleStoryRewardItem) => cell.setItemData(items[index])
    rewardList.numItems = items.length
    // Three items make the list 3 * 86 = 258 wide.
    rewardList.width = REWARD_WIDTH * items.length
    this.showClaimed()
  }

  /**
   * Brings both the claim and the votes up to date. The finger goes to the reward only while it is
   * unclaimed and the window was opened with getReward.
   */
  private showClaimed(): void {
    const { hasGetReward } = this.chapter
    selectPage(this.btnGet, 'stateC', hasGetReward)
    this.finger.pointAt(this.btnGet.getChild('fingerBox'), !hasGetReward && !!this.pointsAt.getReward)
    this.votes?.refresh(!!this.pointsAt.canVote)
  }

  @Click('btnGet')
  onGet(): void {
    const { roleId, storyId, hasGetReward, unLockLevel } = this.chapter
    if (hasGetReward) return
    // Reaching the level is enough: if 5 is needed, level 4 gets the message and level 5 goes on
    // to the request.
    if (roleLevel(roleId) < unLockLevel) {
      Toasts.show(`${RoleConfig.inst.getTypeData(roleId)?.name}等级达到${unLockLevel}级可领取`)
      return
    }
    CMD.instance.operlog(LogId.Log_2911)
    // No reply is awaited here; the button changes when $UPDATE_ROLE_STORY redraws it.
    PlayerHandler.instance.getRoleStoryAward(storyId, roleId)
  }

  // --- paging

  private get previous(): RoleStoryTypeData | undefined {
    // Ids count from 1 and elements from 0, so chapter 3 finds chapter 2 at element 1. Chapter 1
    // asks for element -1, which is undefined.
    return this.chapters[this.chapter.storyId - 2]
  }

  private get next(): RoleStoryTypeData | undefined {
    // By the same shift a chapter's own id is the index of its successor: chapter 3 finds chapter
    // 4 at element 3, and the last chapter finds undefined.
    return this.chapters[this.chapter.storyId]
  }

  private showPaging(): void {
    const { btnLast, btnNext, previous, next } = this
    selectPage(btnLast, 'btnC', previous ? LAST.open : LAST.none)
    btnLast.grayed = !previous
    selectPage(btnNext, 'btnC', next ? NEXT.open : NEXT.none)
    // A next chapter that exists but is locked keeps the open page and gets the lock on top; both
    // a locked and a missing one are grayed. The button still takes taps, which onNext answers.
    selectPage(btnNext, 'isLock', !!next && !next.unLock)
    btnNext.grayed = !next?.unLock
  }

  private turnTo(chapter: RoleStoryTypeData): void {
    // The finger's hints were for the chapter that the window was opened with.
    this.pointsAt = {}
    this.showChapter(chapter)
  }

  @Click('btnLast')
  onLast(event: FuiEvent): void {
    // Kept from the window's handler in ChapterVotes, so that a refused page turn leaves an open
    // vote panel as it is.
    event.stopPropagation()
    if (!this.previous) {
      Toasts.show('当前是第1章')
      return
    }
    CMD.instance.operlog(LogId.Log_2916)
    this.turnTo(this.previous)
  }

  @Click('btnNext')
  onNext(event: FuiEvent): void {
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_2917)
    // After the last chapter the button closes the window.
    const next = this.next
    if (!next) this.onClose()
    else if (next.unLock) this.turnTo(next)
    else showChapterLocked(next)
  }

  // --- closing

  @Click('btnClose')
  private onClose(): void {
    ModuleMgr.closeModule(UIDefine.RoleStory)
  }

  /**
   * The recruiting window is a window of its own and has to be disposed of separately. removeEvent
   * does the same, and whichever comes second finds nothing left to close.
   */
  override onHide(): void {
    this.votes?.close()
    super.onHide()
  }

  protected override removeEvent(): void {
    this.votes?.close()
  }
}
