import type { ServerPreset } from '#app/testEntrance/presets'

export const env: Record<string, string | undefined> = import.meta.env ?? {}

const PARTNER_EXT = JSON.stringify({ uid: 'tester', name: 'tester', token: '0'.repeat(32), qlpid: '0', qlgid: '0'.repeat(16) })

/** Without slashes at its end. */
export function address(value = ''): string {
  return value.replace(/\/+$/, '')
}

/** The address of a folder, with a slash at its end. */
function folder(value = ''): string {
  return value && `${address(value)}/`
}

function parsed<T>(json: string | undefined, fallback: T): T {
  return json ? JSON.parse(json) : fallback
}

/** What differs between installations of the game. A build sets its own values by environment variables. */
export const settings = {
  /** Only such a build has the testers' entrance, and gives the browser's console access to the client. */
  isTestBuild: env.VITE_TEST_BUILD === '1',
  /** The server that a login asks first. It names the one to play on. */
  gateHost: env.VITE_GATE_HOST || 'localhost',
  gatePort: 2001,
  partnerGatePort: 2002,
  /** Reached without encryption, although its name looks like that of a secure host. */
  testApiHost: env.VITE_TEST_API_HOST || 'test-api.wispwold.example.com',
  /** The address to which players of the partner's platform are sent when they come with a phone. */
  webPortal: env.VITE_WEB_PORTAL || 'www.wispwold.example.com',
  /** Tells phone apps when the servers are closed. */
  damBoard: env.VITE_DAM_BOARD || 'http://board.wispwold.example.com:10010/service/getDamBoard',
  /** Films, and for phone apps the list of versions that need no patch. Without an address the gate is asked, which is what the local server expects. */
  appResources: folder(env.VITE_APP_RESOURCES),
  bundles: folder(env.VITE_REMOTE_BUNDLES) || 'https://res.wispwold.example.com/app_hot_patch/remote/',
  /** Newer files for phone apps. */
  patches: folder(env.VITE_PATCH_HOST) || 'https://res.wispwold.example.com/app_hot_patch/',
  /** The address at which players of a too old Android app find the new one; empty: there is none, and the game ends. */
  androidApp: env.VITE_ANDROID_APP || '',
  /** Finds sensitive words. Without an address ("https://host") the gate is asked, which is what the local server expects. */
  wordService: {
    address: address(env.VITE_WORD_SERVICE),
    app: env.VITE_WORD_APP || 'wispwold',
    secret: env.VITE_WORD_SECRET || '0'.repeat(32),
  },
  /** The game's id with the voice service, and with the second one that an Android app may bring. */
  voiceAppId: env.VITE_VOICE_APP_ID || '0'.repeat(10),
  secondVoiceAppId: env.VITE_SECOND_VOICE_APP_ID || '0'.repeat(32),
  /** The forum's thread on browsers that can do voice. */
  voiceHelp: env.VITE_VOICE_HELP || 'https://forum.wispwold.example.com/voice-browsers',
  /** The page on which the game's site is registered with the government. */
  siteRegistry: env.VITE_SITE_REGISTRY || 'https://registry.wispwold.example.com/',
  /** Package names of the Android editions of the partner and for review. */
  partnerPackage: env.VITE_PARTNER_PACKAGE || 'com.example.wispwold.partner',
  reviewPackage: env.VITE_REVIEW_PACKAGE || 'com.example.wispwold.review',
  /** The name of the game's only server in the partner's reports. */
  partnerServerName: env.VITE_PARTNER_SERVER_NAME || '灯火小镇',
  /** Shown to players whose purchase could not be delivered. */
  customerService: env.VITE_CUSTOMER_SERVICE || '00000000',
  /** For developers who run a phone's channel in a browser: who logs in there, and who is told of payments. */
  testAccounts: {
    partner: parsed(env.VITE_TEST_ACCOUNT_PARTNER, { uid: 'tester', name: 'tester', ext: PARTNER_EXT }),
    gameBox: parsed(env.VITE_TEST_ACCOUNT_GAME_BOX, { uid: '1001', name: '1001', state: '1001|0|0|0|0|0|0|0' }),
    ios: parsed(env.VITE_TEST_ACCOUNT_IOS, { uid: '1002', name: '1002', state: '1002|0|0|0|0|0|0|0' }),
  },
  /** For testers, in place of the usual ones: gate servers, as in `presets.ts` of the testers' entrance, and [label, address] of the hosts of patches. */
  testServers: parsed<ServerPreset[] | null>(env.VITE_TEST_SERVERS, null),
  patchServers: parsed<[string, string][] | null>(env.VITE_PATCH_SERVERS, null),
  /** Without an address the gate is told, which is what the local server expects. Builds for players have no key, or anybody could sign payments. */
  payTest: { address: address(env.VITE_PAY_TEST), key: env.VITE_PAY_TEST_KEY || (env.DEV ? '0'.repeat(32) : '') },
}
