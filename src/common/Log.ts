/**
 * Prints console messages, each method first comparing its own level with one shared threshold.
 * The members' order matters, because that check compares their numbers. `badge` turns a tag into
 * the leading console arguments, and the caller's values follow unchanged.
 */
export enum LogLevel {
  OFF,
  ERROR,
  WARNING,
  INFO,
  DEBUG,
  ALL,
}

const RAINBOW_COLORS = [
  'FF0000',
  'FF4000',
  'FF8000',
  'FFC000',
  'FFFF00',
  '80FF00',
  '00FF00',
  '00FF80',
  '00FFFF',
  '10A0FF',
  '2040FF',
  '5820FF',
  '9000FF',
  'C80080',
]

/** The console log for developers: a tag, then any values. Silent until `LOGGING_LEVEL` is raised. */
export class Log {
  static LOGGING_LEVEL = LogLevel.OFF
  static readonly RAINBOW_COLORS: readonly string[] = RAINBOW_COLORS

  static d(tag: unknown, ...rest: unknown[]): void {
    if (isEnabled(LogLevel.DEBUG)) console.debug(...badge(tag, 'green', 'white'), ...rest)
  }

  static i(tag: unknown, ...rest: unknown[]): void {
    if (isEnabled(LogLevel.INFO)) console.info(...badge(tag, 'cyan', 'black'), ...rest)
  }

  static w(tag: unknown, ...rest: unknown[]): void {
    if (isEnabled(LogLevel.WARNING)) console.warn(...badge(tag, 'orange', 'black'), ...rest)
  }

  static e(tag: unknown, ...rest: unknown[]): void {
    if (isEnabled(LogLevel.ERROR)) console.error(...badge(tag, 'red', 'white'), ...rest)
  }

  static group(tag: unknown, ...rest: unknown[]): void {
    if (isEnabled(LogLevel.DEBUG)) console.group(...badge(tag, 'green', 'white'), ...rest)
  }

  /**
   * Tests the same level as `group`, so the two stay paired while the threshold is unchanged.
   */
  static groupEnd(): void {
    if (isEnabled(LogLevel.DEBUG)) console.groupEnd()
  }

  static big(text: string, color: string): void {
    if (isEnabled(LogLevel.WARNING)) console.log(`%c${text}`, `font-size:4em;color:${color}`)
  }

  static rainbow(text: string): void {
    if (!isEnabled(LogLevel.DEBUG)) return
    // Splits by code point, so a surrogate pair stays one letter.
    const letters = Array.from(text)
    // Colors wrap around: for the 15th letter, 14 % 14 = 0 gives the first again.
    const colors = letters.map((_, i) => `color:#${RAINBOW_COLORS[i % RAINBOW_COLORS.length]}`)
    console.info(letters.map((letter) => `%c${letter}`).join(''), ...colors)
  }

  static img(address: string, width: number, height: number): void {
    if (!isEnabled(LogLevel.DEBUG)) return
    // The text is empty, so the padding alone gives the background an area.
    const padding = `padding-left:${width}px; padding-bottom:${height}px`
    console.log('%c', `${padding}; background:url(${address}); background-size:contain; background-repeat:no-repeat`)
  }
}

function isEnabled(level: LogLevel): boolean {
  // At WARNING (2), ERROR (1) passes and INFO (3) doesn't.
  return Log.LOGGING_LEVEL >= level
}

function badge(tag: unknown, background: string, color: string): unknown[] {
  // Objects go in as they are, because a template string would flatten them to text.
  if (typeof tag === 'object' && tag !== null) return [tag]
  return [`%c ${tag} `, `background:${background}; color:${color}; border-radius:8px`]
}
