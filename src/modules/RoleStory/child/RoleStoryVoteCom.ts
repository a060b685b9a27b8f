/*
 * Shows the question of a vote with a row for each option, and sends the player's choice once he
 * has confirmed it. ChapterVotes calls setVoteData whenever it opens the panel, and updateVoteData
 * for the counts. A tap on a row leads through confirmVote to vote, which marks the rows after the
 * request was accepted. The stored chapter ties these steps together.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import type { RoleStoryVoteItem } from '#modules/RoleStory/child/RoleStoryVoteItem'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { RoleStoryTypeData } from '#tables/readers/RoleStoryConfig'
import type { RoleStoryVoteTypeData } from '#tables/readers/RoleStoryVoteConfig'

/** How much larger the panel is than its list. */
const MARGIN = { width: 55, height: 47 }

/** A chapter's question and its options. */
export class RoleStoryVoteCom extends MyFuiComponent {
  private list!: FuiList
  private chapter: RoleStoryTypeData | null = null

  private get rows(): readonly RoleStoryVoteItem[] {
    return this.list.children as RoleStoryVoteItem[]
  }

  override onConstruct(): void {
    super.onConstruct()
    this.list = this.getChild('voteList')
    this.list.onItemClick(this.confirmVote, this)
    this.getChild('btnClose').onClick(() => {
      this.visible = false
    })
  }

  setVoteData(vote: RoleStoryVoteTypeData, chapter: RoleStoryTypeData): void {
    const question = this.getChild<FuiTextField>('txtVoteQues')
    // With an optionNum of 2 the third text is cut off, so options[2] is undefined and setItemData
    // hides the third row.
    const options = [vote.option1, vote.option2, vote.option3].slice(0, vote.optionNum)
    this.chapter = chapter
    question.text = Tagged.of(vote.voteQues)
    for (const [i, row] of this.rows.entries()) row.setItemData(i + 1, options[i])
    const shown = this.rows.slice(0, options.length)
    // Gives the shown rows the width of the widest one. At least one option is needed, since
    // Math.max of nothing is -Infinity and shown[0] would be missing.
    const width = Math.max(...shown.map((row) => row.itemWidth))
    for (const row of shown) row.width = width
    this.list.setSize(width, shown.length * shown[0].height)
    // With a question 340 wide and two rows of 300 by 50, the panel becomes 340 + 55 = 395 wide
    // and 100 + 47 = 147 high.
    this.setSize(Math.max(question.textWidth, width) + MARGIN.width, this.list.height + MARGIN.height)
    this.getTransition('t0').play()
  }

  /** `opened`: the chapter for which the panel has just been opened. */
  updateVoteData(countOf: (option: number) => number, opened: RoleStoryTypeData | null): void {
    for (const row of this.rows) row.updateCount(countOf(row.option), !opened || opened.hasVote)
  }

  private confirmVote(row: RoleStoryVoteItem): void {
    const chapter = this.chapter
    if (!chapter || chapter.hasVote) return
    // Role and chapter are part of the name, so a vote still under way holds up a second one for
    // the same chapter, but not one for another chapter.
    const name = `vote ${chapter.roleId}/${chapter.storyId}`
    if (this.isUnderWay(name)) return
    askSure(tagged`你确定选择该项吗?\n[color=#FFBF4D]${Tagged.of(row.optionDesc)}[/color]`, () => this.guarded(name, () => this.vote(chapter, row)))
  }

  private async vote(chapter: RoleStoryTypeData, chosen: RoleStoryVoteItem): Promise<void> {
    const agreed = await isAccepted((answered) => PlayerHandler.instance.addRolePlotVote(chapter.roleId, chapter.storyId, chosen.option, answered))
    // During the wait the panel may have been disposed or filled for another chapter, whose rows
    // must not be marked.
    if (!agreed || this.isDisposed || chapter !== this.chapter) return
    for (const row of this.rows) {
      // addCount only marks the row as chosen; the number itself comes through updateVoteData.
      if (row === chosen) row.addCount()
      else row.setIdxBg()
    }
  }
}
