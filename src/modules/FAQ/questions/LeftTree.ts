import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FAQTypeData } from '#tables/readers/FAQConfig'
import { FAQConfig } from '#tables/readers/FAQConfig'
import { selectPage } from '#widgets/selectPage'

const HUMAN = 1
const GAP = 8

/** A question of the tree. */
class PageBtn extends FuiButton {
  /** The question's first row. */
  pageData!: FAQTypeData
  parentBtn!: FuiButton
}

/** The questions of one camp, below its button. */
interface Branch {
  button: FuiButton
  box: FuiComponent
  pages: PageBtn[]
  log: LogId
}

/** A tree of questions. Only one question is selected at a time, and only its branch is open. */
export class LeftTree extends FuiComponent {
  private selPage: PageBtn | undefined
  private branches: Branch[] = []
  private show: (row: FAQTypeData) => void = () => {}

  init(show: (row: FAQTypeData) => void): void {
    const branch = (camp: string, log: LogId): Branch => ({ button: this.getChild(`btn${camp}`), box: this.getChild(`grp${camp}`), pages: [], log })
    const [human, ghost] = [branch('Human', LogId.Log_2505), branch('Ghost', LogId.Log_2512)]
    this.show = show
    this.branches = [human, ghost]
    for (const { button, pages } of this.branches)
      button.onClick(() => {
        if (this.selPage?.parentBtn !== button) this.setSel(pages[0])
      })
    for (const [i, row] of FAQConfig.inst.dicList.entries()) {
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
    const entered = this.branches.find(({ button }) => button === page?.parentBtn && button !== this.selPage?.parentBtn)
    if (entered) CMD.instance.operlog(entered.log)
    this.select(page)
  }

  private add(row: FAQTypeData, { button, box, pages }: Branch): void {
    const page = FuiPackage.create(UIDefine.FAQ, 'tree2', PageBtn)
    if (!page) return
    page.name = `page${row.id}`
    page.pageData = row
    page.parentBtn = button
    page.title = row.question
    page.y = pages.length * page.height
    page.onClick(() => this.setSel(page))
    pages.push(box.addChild(page))
    box.height = pages.length * page.height
  }

  private select(page: PageBtn | undefined): void {
    this.selPage = page
    this.updateTreeSelect()
    if (page) this.show(page.pageData)
  }

  private updateTreeSelect(): void {
    let y = 0
    for (const { button, box, pages } of this.branches) {
      for (const page of pages) page.selected = page === this.selPage
      box.visible = this.selPage?.parentBtn === button
      selectPage(button, 'select', box.visible)
      button.y = y
      box.y = y + button.height + GAP
      y = box.y + (box.visible ? box.height + GAP : 0)
    }
  }
}
