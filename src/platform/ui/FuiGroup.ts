import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'
import { requestLayout } from '#platform/ui/layouts'

export type GroupLayout = 'none' | 'row' | 'column'

/** Groups some children of a component: position, visibility and alpha of the group apply to all of them. */
export class FuiGroup extends FuiObject {
  private _layout: GroupLayout = 'none'
  private _columnGap = 0
  private _lineGap = 0
  private _skipHidden = false
  private members: FuiObject[] = []
  /** True while the group places its members, which then must not ask for another layout. */
  private isArranging = false

  constructor() {
    super()
    this.touchable = false
  }

  get layout(): GroupLayout {
    return this._layout
  }

  set layout(value: GroupLayout) {
    if (value === this._layout) return
    this._layout = value
    requestLayout(this)
  }

  get columnGap(): number {
    return this._columnGap
  }

  set columnGap(value: number) {
    if (value === this._columnGap) return
    this._columnGap = value
    requestLayout(this)
  }

  get lineGap(): number {
    return this._lineGap
  }

  set lineGap(value: number) {
    if (value === this._lineGap) return
    this._lineGap = value
    requestLayout(this)
  }

  /** If true, hidden members take no room. */
  get skipHidden(): boolean {
    return this._skipHidden
  }

  set skipHidden(value: boolean) {
    if (value === this._skipHidden) return
    this._skipHidden = value
    requestLayout(this)
  }

  override setPosition(x: number, y: number): void {
    const dx = x - this.x
    const dy = y - this.y
    if (!this.isArranging && (dx !== 0 || dy !== 0)) {
      this.arrange(() => {
        for (const member of [...this.members]) member.fuiFollowPlace(dx, dy)
      })
    }
    super.setPosition(x, y)
  }

  /** A group that takes its box from its members ignores relations, because it has to stay with them. */
  override fuiFollowPlace(dx: number, dy: number): void {
    if (!this.isArranging) super.fuiFollowPlace(dx, dy)
  }

  override fuiUpdateShown(): void {
    super.fuiUpdateShown()
    for (const member of this.members) member.fuiUpdateShown()
  }

  override fuiUpdateOpacity(): void {
    super.fuiUpdateOpacity()
    for (const member of this.members) member.fuiUpdateOpacity()
  }

  /** Only for `FuiObject.group`. */
  fuiJoin(member: FuiObject): void {
    this.members.push(member)
    requestLayout(this)
  }

  fuiLeave(member: FuiObject): void {
    this.members = this.members.filter((one) => one !== member)
    requestLayout(this)
  }

  fuiMembersChanged(): void {
    if (!this.isArranging) requestLayout(this)
  }

  override fuiLayout(): void {
    const members = this.inOrder()
    if (members.length === 0) return
    if (this._layout === 'none') this.fitToMembers(members)
    else this.placeInLine(members, this._layout === 'row')
  }

  protected override fuiDisposeChildren(): void {
    for (const member of [...this.members]) member.group = null
  }

  /** The members in the component's order, without hidden ones that take no room. */
  private inOrder(): FuiObject[] {
    const shown = this.members.filter((member) => !this._skipHidden || member.fuiOwnVisible)
    const siblings = this.parent?.children
    return siblings ? shown.sort((a, b) => siblings.indexOf(a) - siblings.indexOf(b)) : shown
  }

  /** Takes the box around the members, which stay where they are. */
  private fitToMembers(members: FuiObject[]): void {
    const left = Math.min(...members.map((member) => member.fuiLeft))
    const top = Math.min(...members.map((member) => member.fuiTop))
    const right = Math.max(...members.map((member) => member.fuiLeft + member.width))
    const bottom = Math.max(...members.map((member) => member.fuiTop + member.height))
    this.arrange(() => {
      this.setSize(right - left, bottom - top)
      this.setPosition(this.x - this.fuiLeft + left, this.y - this.fuiTop + top)
    })
  }

  /** Places the members one after another, from the group's top left corner. */
  private placeInLine(members: FuiObject[], isRow: boolean): void {
    const gap = isRow ? this._columnGap : this._lineGap
    const length = members.reduce((sum, member) => sum + (isRow ? member.width : member.height), gap * (members.length - 1))
    // The size has to be set first, because a group with a relation to the right edge or the middle moves when it is resized.
    if (isRow) this.setSize(length, this.height)
    else this.setSize(this.width, length)
    this.arrange(() => {
      let at = isRow ? this.fuiLeft : this.fuiTop
      for (const member of members) {
        if (isRow) member.x += at - member.fuiLeft
        else member.y += at - member.fuiTop
        at += (isRow ? member.width : member.height) + gap
      }
    })
  }

  private arrange(run: () => void): void {
    const before = this.isArranging
    this.isArranging = true
    try {
      run()
    } finally {
      this.isArranging = before
    }
  }
}

registerKind('group', FuiGroup)
