import { UIButton } from '#framework/ui/UIButton'

/** A box as a bare button. Its user keeps these values up to date. */
export class BoxItemCom extends UIButton {
  boxState = 0
  type = 0
  endTime = 0
  timerId = 0
}
