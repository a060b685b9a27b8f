/** What a script is given: the `param` of its table cell. Only cancel scripts take it in their constructor. */
type ScriptClass<Script = object> = new (param?: never) => Script

/** The one name space of all scripts that tables name: those of entities, casts, item uses, hints and cancels. */
export class ScriptDefine {
  static readonly scriptMap = new Map<string, ScriptClass>()

  /** A new object of the named class. The column decides which kind it must be; `where` heads the error of an unknown name. */
  static create<Script extends object>(name: string | number, where = '', param?: unknown): Script {
    const type = ScriptDefine.scriptMap.get(String(name))
    if (!type) throw new Error(`${where}添加了一个不存在的脚本名字:${name}`)
    return new type(param as never) as Script
  }
}

/** Ends a file of scripts: `registerScripts({ Cast_1000, Cast_1001 })`. */
export function registerScripts(classes: Record<string, ScriptClass>): void {
  for (const [name, type] of Object.entries(classes)) ScriptDefine.scriptMap.set(name, type)
}
