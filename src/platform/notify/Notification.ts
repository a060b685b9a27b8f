export class Notification {
  constructor(
    readonly name: string,
    // biome-ignore lint/suspicious/noExplicitAny: every name has a body of its own
    readonly body: any,
    readonly type: string | undefined,
  ) {}
}

/**
 * The types of notification bodies, by name. Whoever defines a notification adds its type here, and all senders are
 * checked against it; a receiver takes `NoteBody<'NAME'>`.
 *
 *     declare module '#platform/notify/Notification' {
 *       interface NoteBodies {
 *         MODULE_CLOSED: string
 *       }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the owners add their own members
export interface NoteBodies {}

export type NoteBody<Name extends string> = Name extends keyof NoteBodies ? NoteBodies[Name] : unknown
