import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

/** Place, visibility, alpha and moves reach all members. */
export class FuiGroup extends FuiObject {
  layout: 'none' | 'row' | 'column' = 'none'
  columnGap = 0
  lineGap = 0
  skipHidden = false

  fuiJoin(_member: FuiObject): void {}
  fuiLeave(_member: FuiObject): void {}
  fuiMembersChanged(): void {}
}

registerKind('group', FuiGroup)
