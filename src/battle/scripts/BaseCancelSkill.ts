/** How the cancel area behaves while a skill is aimed. */
export enum CancelMode {
  /** The area is shown while the finger is down, and cancels when the finger is lifted over it. */
  followTouch = 0,
  /** The area appears after the release and waits for a tap. */
  delayAutoRemove = 1,
}

/** What cancelling an aimed skill does; this one does nothing. */
export class BaseCancelSkill {
  mode = CancelMode.followTouch

  onCancel(): void {}
}
