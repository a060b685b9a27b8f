/*
 * Builds the tree of questions from the FAQ table and keeps its selection. `init` has to come
 * first: it sets the callback and fills both branches. Taps go through `setSel`, which logs the
 * change to another camp, while `selectFirst` and `clearSel` call `select` directly and log
 * nothing. `select` stores the page, redraws the tree from it and then reports the question's
 * first row.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGroup } from '#platform/ui/FuiGroup'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged } from '#platform/ui/text/Tagged'
import type { FAQTypeData } from '#tables/readers/FAQConfig'
import { FAQConfig } from '#tables/readers/FAQConfig'
import { selectPage } from '#widgets/selectPage'

const HUMAN = 1
/** The editor's names for children that nobody has named. */
const UNNAMED = /^n\d+$/

/** A question of the tree. */
class PageBtn extends FuiButton {
  /** The question's first row. */
  pageData!: FAQTypeData
  parentBtn!: FuiButton
}

/** The questions of one camp, below its button. */
interface Branch {
  button: FuiButton
  group: FuiGroup
  pages: PageBtn[]
  log: LogId
}

/** A tree of questions. Only one question is selected at a time, and only its branch is open. */
export class LeftTree extends FuiComponent {
  private selPage: PageBtn | undefined
  private branches: Branch[] = []
  private show: (row: FAQTypeData) => void = () => {}

  /** Removes the entries with which the tree is drawn in the package. */
  override onConstruct(): void {
    super.onConstruct()
    // Loops over a copy, since disposing of a child changes `children`. "n12" goes, "btnHuman"
    // stays, and so do the groups.
    for (const child of [...this.children]) if (UNNAMED.test(child.name) && !(child instanceof FuiGroup)) child.dispose()
  }

  init(show: (row: FAQTypeData) => void): void {
    const branch = (camp: string, log: LogId): Branch => ({ button: this.getChild(`btn${camp}`), group: this.getChild(`grp${camp}`), pages: [], log })
    const [human, ghost] = [branch('Human', LogId.Log_2505), branch('Ghost', LogId.Log_2512)]
    this.show = show
    this.branches = [human, ghost]
    for (const { button, pages } of this.branches)
      button.onClick(() => {
        // A tap on the open branch's button changes nothing; on the other it selects that branch's
        // first question. `pages` is still empty here and is read only at the tap.
        if (this.selPage?.parentBtn !== button) this.setSel(pages[0])
      })
    for (const [i, row] of FAQConfig.inst.dicList.entries()) {
      // Adds one entry for each run of rows with the same question: A, A, B gives entries for the
      // first and the third row.
      if (row.question !== FAQConfig.inst.dicList[i - 1]?.question) this.add(row, row.type === HUMAN ? human : ghost)
    }
  }

  selectFirst(): void {
    this.select(this.branches[0].pages[0])
  }

  clearSel(): void {
    this.select(undefined)
  }

  private setSel(page: PageBtn | undefined): void {
    // Must be worked out before `select`, which replaces the old page. After `clearSel` no camp is
    // open, so the next question logs its camp again.
    const entered = this.branches.find(({ button }) => button === page?.parentBtn && button !== this.selPage?.parentBtn)
    if (entered) CMD.instance.operlog(entered.log)
    this.select(page)
  }

  private add(row: FAQTypeData, { button, group, pages }: Branch): void {
    const page = FuiPackage.create(UIDefine.FAQ, 'tree2', PageBtn)
    if (!page) return
    page.name = `page${row.id}`
    page.pageData = row
    page.parentBtn = button
    page.title = Tagged.of(row.question)
    page.setPosition(group.x, group.y)
    page.onClick(() => this.setSel(page))
    pages.push(this.addChild(page))
    // Joining the group lets `updateTreeSelect` show or hide the whole branch through the group
    // alone.
    page.group = group
  }

  private select(page: PageBtn | undefined): void {
    this.selPage = page
    this.updateTreeSelect()
    if (page) this.show(page.pageData)
  }

  private updateTreeSelect(): void {
    for (const { button, group, pages } of this.branches) {
      // With nothing selected the left side is undefined and matches no button, so both branches
      // close.
      const isOpen = this.selPage?.parentBtn === button
      for (const page of pages) page.selected = page === this.selPage
      group.visible = isOpen
      button.selected = isOpen
      selectPage(button, 'select', isOpen)
    }
  }
}
