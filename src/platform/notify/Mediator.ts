import type { Facade } from '#platform/notify/Facade'
import type { NoteBody, Notification } from '#platform/notify/Notification'

/** Gets the notifications that it lists, while it is registered. */
export class Mediator {
  static NAME?: string
  /** Set when it is registered. */
  readonly facade!: Facade
  /** Stays true after it was removed. */
  readonly wasRegistered: boolean = false
  private readonly mediatorName: string

  constructor(name?: string) {
    this.mediatorName = name ?? (this.constructor as typeof Mediator).NAME ?? this.constructor.name
  }

  getMediatorName(): string {
    return this.mediatorName
  }

  /** Read once, when it is registered. */
  listNotificationInterests(): string[] {
    return []
  }

  handleNotification(_note: Notification): void {}

  onRegister(): void {}

  onRemove(): void {}

  sendNotification<Name extends string>(name: Name, body?: NoteBody<Name>, type?: string): void {
    this.facade.sendNotification(name, body, type)
  }
}
