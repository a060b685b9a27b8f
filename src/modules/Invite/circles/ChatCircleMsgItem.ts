/*
 * Writes a change in a circle as one line, made of a subject and the words for the type of change.
 */
import { DateUtil } from '#common/DateUtil'
import { CIRCLE_CHANGE_TYPE } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { selectPage } from '#widgets/selectPage'

export interface CircleChange {
  changeType: CIRCLE_CHANGE_TYPE
  userName: string
  /** s */
  createTime: number
}

/**
 * Each text begins with a comma because it is joined directly to the subject.
 */
const WORDS: Record<CIRCLE_CHANGE_TYPE, string> = {
  [CIRCLE_CHANGE_TYPE.create]: ',你创建了属于自己的小圈',
  [CIRCLE_CHANGE_TYPE.leave]: ',退出小圈',
  [CIRCLE_CHANGE_TYPE.enter]: ',加入小圈',
  [CIRCLE_CHANGE_TYPE.kick]: ',被请出小圈',
}

/** A line of a circle's log. */
export class ChatCircleMsgItem extends FuiComponent {
  setData(change: CircleChange, index: number): void {
    const { changeType, createTime } = change
    // The line about the creation starts with its date, the others with the name of the member
    // concerned.
    const subject = changeType === CIRCLE_CHANGE_TYPE.create ? DateUtil.millisecondsToDate(createTime * 1000, 'yyyy/M/d') : shortNameOf(change)
    this.getChild('txtMsg').text = subject + WORDS[changeType]
    // Rows 0 and 2 get page 0, rows 1 and 3 page 1, so neighbouring rows differ.
    selectPage(this, 'bgC', index % 2)
  }
}
