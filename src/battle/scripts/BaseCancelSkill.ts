/** How the cancel area behaves while a skill is aimed. */
export enum CancelMode {
  /** It shows while the finger is down, and cancels when the finger is lifted over it. */
  followTouch = 0,
  /** It appears after the release and waits for a tap. */
  delayAutoRemove = 1,
}

/** What cancelling an aimed skill does; this one does nothing. */
export class BaseCancelSkill {
  mode = CancelMode.followTouch

  onCancel(): void {}
}
