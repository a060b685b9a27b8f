const env: Record<string, string | undefined> = import.meta.env ?? {}

/** What belongs to one installation of the game and not to the program. A build sets its own through variables of the environment. */
export const settings = {
  /** The servers' front door. */
  gateHost: env.VITE_GATE_HOST || 'localhost',
  gatePort: 2001,
  partnerGatePort: 2002,
  /** Tells phone apps when the servers are closed. */
  damBoard: env.VITE_DAM_BOARD || 'http://board.wispwold.example.com:10010/service/getDamBoard',
  appResources: env.VITE_APP_RESOURCES || 'https://res.wispwold.example.com/app_remote_assets/',
  bundles: env.VITE_REMOTE_BUNDLES || 'https://res.wispwold.example.com/app_hot_patch/remote/',
  /** Newer files for phone apps. */
  patches: env.VITE_PATCH_HOST || 'https://res.wispwold.example.com/app_hot_patch/',
  /** Where players of a too old Android app find the new one; empty: nowhere, the game ends. */
  androidApp: env.VITE_ANDROID_APP || '',
  /** Finds sensitive words. Without an address ("https://host") the gate is asked, which is what the local server expects. */
  wordService: {
    address: env.VITE_WORD_SERVICE || '',
    app: env.VITE_WORD_APP || 'wispwold',
    secret: env.VITE_WORD_SECRET || '0'.repeat(32),
  },
  /** The game's id with the voice service, and with the second one that an Android app may bring. */
  voiceAppId: env.VITE_VOICE_APP_ID || '0'.repeat(10),
  secondVoiceAppId: env.VITE_SECOND_VOICE_APP_ID || '0'.repeat(32),
  /** The forum's thread on browsers that can do voice. */
  voiceHelp: env.VITE_VOICE_HELP || 'https://forum.wispwold.example.com/voice-browsers',
}
