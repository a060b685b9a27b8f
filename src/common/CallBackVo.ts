// biome-ignore lint/suspicious/noExplicitAny: a callback takes what its caller and its maker agree on
export type Handler = (...args: any[]) => unknown

/** A function with the object it is called on and arguments that wait for the call. */
export class CallBackVo {
  handeler: Handler | null = null
  thisObj: unknown = null
  arg: unknown[] | null = null

  constructor(handler: Handler | null = null, thisObj: unknown = null, ...arg: unknown[]) {
    this.setData(handler, thisObj, ...arg)
  }

  setData(handler: Handler | null = null, thisObj: unknown = null, ...arg: unknown[]): void {
    this.handeler = handler
    this.thisObj = thisObj
    this.arg = arg
  }

  /** Arguments given here replace the stored ones, also for later calls. */
  apply(...args: unknown[]): unknown {
    if (args.length > 0) this.arg = args
    return this.handeler?.apply(this.thisObj, this.arg ?? [])
  }

  free(): void {
    this.handeler = null
    this.thisObj = null
    this.arg = null
  }
}
