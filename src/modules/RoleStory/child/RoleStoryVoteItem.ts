import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { selectPage } from '#widgets/selectPage'

/** Pages of "bgC". */
enum Look {
  OPEN,
  CHOSEN,
  COUNTED,
}

/** The width that the number and the votes need beside the text. */
const MARGIN = 122

export class RoleStoryVoteItem extends MyComponent(FuiButton) {
  option = 0
  optionDesc = ''
  private txtIndex!: FuiObject
  private txtVoteQues!: FuiTextField
  private txtVoteNum!: FuiObject

  get itemWidth(): number {
    return this.txtVoteQues.textWidth + MARGIN
  }

  /** Without a text the option doesn't exist in this vote. */
  setItemData(option: number, words: string | undefined): void {
    this.option = option
    this.optionDesc = words ?? ''
    this.visible = words !== undefined
    this.txtIndex.text = option
    this.txtVoteQues.text = Tagged.of(words)
    selectPage(this, 'showC', 0)
    selectPage(this, 'bgC', Look.OPEN)
  }

  /** The numbers stay hidden until the player has voted, or until new ones arrive while he looks at the options. */
  updateCount(count: number, showsCount: boolean): void {
    this.txtVoteNum.text = `${count}人`
    if (showsCount && this.getController('bgC').selectedIndex !== Look.CHOSEN) selectPage(this, 'bgC', Look.COUNTED)
  }

  addCount(): void {
    selectPage(this, 'bgC', Look.CHOSEN)
  }

  setIdxBg(): void {
    selectPage(this, 'showC', 1)
  }
}
