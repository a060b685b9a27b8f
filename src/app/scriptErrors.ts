import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { md5 } from '#platform/util/md5'

/** Sends uncaught errors to the log service, each of them once in a run. */
export function reportScriptErrors(): void {
  const reported = new Set<string>()
  app.onScriptError = (file, line, message, error) => {
    console.error(error ?? message)
    const record = errorRecord(file, line, message, error)
    const digest = md5(JSON.stringify(record))
    if (reported.has(digest)) return
    reported.add(digest)
    CMD.instance.clientErrorLog(ClientLogEnum.JS_ERROR, record)
  }
}

/** Browsers give the stack, phones only the file. */
function errorRecord(file: string, line: number, message: string, error: unknown) {
  if (app.isBrowser && error instanceof Error) return { file: error.stack ?? file, line, message, error: error.message }
  return { file, line, message, error: String(error ?? message) }
}
