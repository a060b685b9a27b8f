/** `param` comes from the script's table cell. Only cancel scripts get it in their constructor. */
type ScriptClass<Script = object> = new (param?: never) => Script

/** All scripts that tables name: those of entities, casts, item uses, hints and cancellations. */
export class ScriptDefine {
  static readonly scriptMap = new Map<string, ScriptClass>()

  /** Creates a script by its name. `where` is mentioned in the error for an unknown name. */
  static create<Script extends object>(name: string | number, where = '', param?: unknown): Script {
    const type = ScriptDefine.scriptMap.get(String(name))
    if (!type) throw new Error(`${where}添加了一个不存在的脚本名字:${name}`)
    return new type(param as never) as Script
  }
}

/** Called at the end of each file of scripts: `registerScripts({ Cast_1000, Cast_1001 })`. */
export function registerScripts(classes: Record<string, ScriptClass>): void {
  for (const [name, type] of Object.entries(classes)) ScriptDefine.scriptMap.set(name, type)
}
