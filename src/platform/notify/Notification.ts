export class Notification {
  constructor(
    readonly name: string,
    // biome-ignore lint/suspicious/noExplicitAny: every name has a body of its own
    readonly body: any,
    readonly type: string | undefined,
  ) {}
}
