/** How an eliminated player comes to watch. */
export enum AudienceEntry {
  /** Just now. */
  Eliminated,
  /** He has joined a running battle, and play starts on this client. */
  Restarted,
  Reconnected,
}
