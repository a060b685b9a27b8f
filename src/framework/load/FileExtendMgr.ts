import { Log } from '#common/Log'

/** The place for adding file formats to the engine when the client starts. It needs none so far. */
export class FileExtendMgr {
  private static instance: FileExtendMgr | undefined

  static getInstance(): FileExtendMgr {
    FileExtendMgr.instance ??= new FileExtendMgr()
    return FileExtendMgr.instance
  }

  init(): void {
    Log.i('FileExtendMgr/init')
  }
}
