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
}
