import type { StartUpTask } from '#app/StartUpQueue'
import { Config } from '#common/Config'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { missingRegistrations } from '#common/registrations'
import { LoadMgr } from '#framework/load/LoadMgr'
import { ResVersionMgr } from '#framework/load/ResVersionMgr'
import { StartupResPrepareMgr } from '#framework/load/StartupResPrepareMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { TextFont } from '#platform/engine/assets/TextFont'
import { reportError } from '#platform/engine/current'
import { Material } from '#platform/engine/render/Material'
import { registerFont } from '#platform/ui/config'
import { DataConfigMgr } from '#tables/DataConfigMgr'

const SHADERS = [
  'GaussianBlur',
  'BlurVertical',
  'BlurHorizontal',
  'WaveEffect',
  'Fog',
  'InteractiveGrass',
  '2dShadowMap_sampler',
  '2dEnvDiffuse_sampler',
  '2dShadow_sampler',
  '2dShadowDark_sampler',
  '2dOcclusion_sampler',
  '2dSpriteNormalMap_sampler',
]

/** All names under which UI packages use the interface's font. */
const FONT_NAMES = ['simhei', 'SimHei', '黑体']

/** Share of the last task's progress that loading its files takes; creating the window takes the rest. */
const AGREEMENT_FILES = 0.8

/** Everything that is loaded before the player can do anything. */
export function startUpTasks(): StartUpTask[] {
  const tasks: StartUpTask[] = [
    { flag: 'loadMgrInit', group: 1, weight: 2, run: () => new Promise((done) => LoadMgr.getInstance().init(done)) },
    { flag: 'clientProtos', group: 1, weight: 1, run: () => loadProtos('clientProtos') },
    { flag: 'serverProtos', group: 1, weight: 1, run: () => loadProtos('serverProtos') },
    { flag: 'versionLoad', group: 1, weight: 1, run: async () => ResVersionMgr.instance.init(await loadJson('version', 'version')) },
    { flag: 'loadbook', group: 1, weight: 1, run: loadCertificates },
    { flag: 'dataConfig', group: 3, weight: 10, run: loadTables },
    { flag: 'BMFont', group: 3, weight: 5, run: () => loadAll('BMFont', ['simHei'], BitmapFont) },
    { flag: 'shaders', group: 3, weight: 5, run: () => loadAll('shaders', SHADERS, Material) },
    { flag: 'prepareRes', group: 3, weight: 20, run: prepareResources },
    { flag: 'agreement', group: 4, weight: 5, run: openAgreement },
  ]
  if (!Config.inited) tasks.unshift({ flag: 'config', group: 1, weight: 1, run: () => new Promise((done) => Config.initConfig(done)) })
  return tasks
}

function load<A extends Asset>(bundle: string, path: string, type: AssetType<A>): Promise<A> {
  return new Promise((done, failed) => LoadMgr.getInstance().loadRes(bundle, path, type, done, failed))
}

async function loadJson<T>(bundle: string, path: string): Promise<T> {
  return (await load(bundle, path, JsonAsset)).json as T
}

/** Loaded at the start, so that code which needs these assets later gets them from their bundle without waiting. */
async function loadAll(bundle: string, paths: string[], type: AssetType): Promise<void> {
  await Promise.all(paths.map((path) => load(bundle, path, type)))
}

/** Loads the description of the messages' binary format. */
async function loadProtos(name: 'clientProtos' | 'serverProtos'): Promise<void> {
  Config[name] = await loadJson('protos', name)
}

/** Phones check the servers' certificates against this file. */
async function loadCertificates(): Promise<void> {
  const { nativeUrl } = await load('pem', 'cacert', BufferAsset)
  Config.nativeUrl = nativeUrl
}

async function loadTables(progress: (fraction: number) => void): Promise<void> {
  await new Promise<void>((done, failed) => DataConfigMgr.init(done, progress, Config.remoteDataConfigUrl, failed))
  // Updated now, because a table lists the notches of phones.
  GlobalValue.updateScreenPaddingWidth()
}

async function prepareResources(progress: (fraction: number) => void): Promise<void> {
  await new Promise<void>((done, failed) => {
    Object.assign(StartupResPrepareMgr, { progressCallback: progress, completeCallback: done, failCallback: failed })
    StartupResPrepareMgr.startLoad()
  })
  const font = await load('commui', 'simhei', TextFont)
  for (const name of FONT_NAMES) registerFont(name, font)
}

/** Opens the login screen. The loading view stays until then. */
async function openAgreement(progress: (fraction: number) => void): Promise<void> {
  const id = UIDefine.Agreement
  for (const name of missingRegistrations()) reportError(new Error(`${name} isn't registered`))
  await new Promise<void>((done, failed) => {
    const step = (finished: number, total: number) => progress((AGREEMENT_FILES * finished) / total)
    assets.loadMany({ bundle: id, dir: '' }, step, (error) => (error ? failed(error) : done()))
  })
  await new Promise<void>((done, failed) => {
    ModuleMgr.afterOpening(id, (isOpen) => (isOpen ? done() : failed(new Error(`module "${id}" did not open`))))
    ModuleMgr.openModule(id, false)
  })
}
