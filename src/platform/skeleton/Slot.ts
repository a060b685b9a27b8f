export class Slot {
  readonly name!: string
  /** Which picture; -1 none. */
  displayIndex = 0
  /** null hides the slot. */
  display: object | null = null
  visible = true
}
