/** The host answers, but has no such file: a later release has taken its place. Only a new page knows which files there are now. */
export class Gone extends Error {}

/** Whether something couldn't be loaded for that reason. */
export function isGone(error: unknown): boolean {
  return error instanceof Gone || (error instanceof Error && isGone(error.cause))
}
