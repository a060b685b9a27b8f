/** Names a client script, with the parameters that the script itself defines. */
export interface ScriptRef {
  name: string | number
  param?: Record<string, unknown> | null
}
