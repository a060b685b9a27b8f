import type { Facade } from '#platform/notify/Facade'
import type { NoteBody } from '#platform/notify/Notification'

/** Base of the classes that hold the game's state, each under a name. */
export class BaseProxy {
  static NAME?: string
  /** Set when it is registered. */
  readonly facade!: Facade
  private readonly proxyName: string

  constructor(name?: string) {
    this.proxyName = name ?? (this.constructor as typeof BaseProxy).NAME ?? this.constructor.name
  }

  getProxyName(): string {
    return this.proxyName
  }

  onRegister(): void {}

  onRemove(): void {}

  sendNotification<Name extends string>(name: Name, body?: NoteBody<Name>, type?: string): void {
    this.facade.sendNotification(name, body, type)
  }
}
