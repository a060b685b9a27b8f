import type { PagePort } from '#platform/ports'

/** The browser page, with values that a test sets. It notes what the game does with it. */
export class FakePage implements PagePort {
  readonly address = 'https://page.test/'
  title = ''
  platform = 'Test'
  userAgent = 'Test'
  hasMediaDevices = false
  connection: PagePort['connection'] = null
  reloads = 0
  readonly opened: string[] = []
  readonly alerts: string[] = []
  copied: string | null = null
  focus: (inside: boolean) => void = () => {}

  constructor(readonly parameters: Record<string, string> = {}) {}

  query(name: string): string | null {
    const wanted = name.toLowerCase()
    const key = Object.keys(this.parameters).find((one) => one.toLowerCase() === wanted)
    return key === undefined ? null : this.parameters[key]
  }

  get search(): string {
    return new URLSearchParams(this.parameters).toString()
  }

  reload(): void {
    this.reloads++
  }

  openWindow(address: string): void {
    this.opened.push(address)
  }

  alert(text: string): void {
    this.alerts.push(text)
  }

  copyText(text: string): boolean {
    this.copied = text
    return true
  }

  jpegDataUrl(): string {
    return 'data:image/jpeg;base64,'
  }

  onFocus(fn: (inside: boolean) => void): void {
    this.focus = fn
  }

  focusCanvas(): void {}
}
