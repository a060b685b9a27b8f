/** A mistake in the content: the build stops and shows the message, which names file and place. */
export class ContentError extends Error {
  override name = 'ContentError'
}
