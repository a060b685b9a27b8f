/*
 * Keeps two choices in storage: the patch host, as an address, and the flag for the test entrance.
 * The host rows have no state of their own; they compare their address with the stored one, and
 * the text at the top is rewritten from the same key in every frame, so a new choice shows up
 * there by itself.
 */
import { UIDefine } from '#common/define/UIDefine'
import { settings } from '#common/settings'
import { PATCH_HOST_KEY, startsAtTestEntrance, TEST_ENTRANCE_FLAG } from '#common/testEntrance'
import { DebugCheckBox } from '#modules/DebugModule/DebugCheckBox'
import { DebugPage } from '#modules/DebugModule/DebugPage'
import { storage } from '#platform/engine/storage'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'

/** Label and address; without an address it is the build's own. */
const PATCH_SERVERS = settings.patchServers ?? [
  ['开发', 'https://dev.wispwold.example.com/app_hot_patch/'],
  ['外网测试', 'https://test.wispwold.example.com/app_hot_patch/'],
  ['外网正式', ''],
  ['ios测试', 'https://ios.wispwold.example.com/app_hot_patch/'],
]

/** Settings of the next start: the host of its patches, and whether it begins at the testers' entrance. */
export class DebugSetting extends DebugPage {
  private curHotPatchServer!: FuiTextField
  private patchServers!: FuiList
  private cbUseTestEntrance!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.buttons({ btnClose: () => this.dispose() })
    for (const [label, address] of PATCH_SERVERS) {
      const row = this.patchServers.addChild(FuiPackage.create(UIDefine.DebugModule, 'hotPatchHostItem', DebugCheckBox)!)
      row.getChild('label').text = `${label}：${address}`
      // A key that was never set counts as the empty address, so the row of the build's own server
      // is the chosen one.
      const isChosen = () => (storage.getItem(PATCH_HOST_KEY) ?? '') === address
      // All rows write the same key, so choosing one replaces the other. Switching a row off goes
      // back to the build's own server.
      row.watch({ isOn: isChosen, set: (isOn) => storage.setItem(PATCH_HOST_KEY, isOn ? address : '') })
    }
    this.check('cbUseTestEntrance', startsAtTestEntrance(), (isOn) => storage.setItem(TEST_ENTRANCE_FLAG, isOn ? '1' : ''))
    // Other builds show the box but do not let it be changed.
    this.cbUseTestEntrance.enabled = settings.isTestBuild
  }

  override onFrame(): void {
    const address = storage.getItem(PATCH_HOST_KEY)
    this.curHotPatchServer.text = address ? `当前热更服务器：\n${address}` : '热更服务器：\n正式服'
  }
}
