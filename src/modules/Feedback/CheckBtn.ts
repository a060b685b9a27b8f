import { UIButton } from '#framework/ui/UIButton'

/** A kind of problem to tick. */
export class CheckBtn extends UIButton {
  /** Id of the row in the feedback table. */
  problemId = ''
}
