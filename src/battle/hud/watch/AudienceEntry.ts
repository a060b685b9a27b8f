/** How an eliminated player comes to watch. */
export enum AudienceEntry {
  /** Just now. */
  Eliminated,
  /** The player has joined a running battle, and play starts on this client. */
  Restarted,
  Reconnected,
}
