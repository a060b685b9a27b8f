/** How the cancel area behaves while a skill is aimed. */
export enum CancelMode {
  /** The area is shown while the finger is down. Lifting the finger over it cancels the skill. */
  followTouch = 0,
  /** The area appears when the finger has been lifted. A tap on it cancels the skill. */
  delayAutoRemove = 1,
}

/** What happens when an aimed skill is cancelled. The base class does nothing. */
export class BaseCancelSkill {
  mode = CancelMode.followTouch

  onCancel(): void {}
}
