export const CommentatorEvent = {
  /** Sent on the module's own bus, with `{ userID, item }`, when the owner ignores an application. */
  UPDATE_IGNORE_EVENT: 'update_ignore_event',
} as const
