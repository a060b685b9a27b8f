import { settings } from '#common/settings'

const env: Record<string, string | undefined> = import.meta.env ?? {}

/** Addresses that belong to one installation of the servers. A build sets its own through variables of the environment. */
export const netSettings = {
  /** Reached without encryption, although its name looks like that of a secure host. */
  testApiHost: env.VITE_TEST_API_HOST || 'test-api.wispwold.example.com',
  /** Clients of these gates report to the public log service. */
  publicApiHosts: (env.VITE_PUBLIC_API_HOSTS || 'api.wispwold.example.com,api2.wispwold.example.com').split(','),
  /** The host from which browsers read the maintenance board, and to which addresses without a host belong; by default the local game server. */
  webResourceHost: env.VITE_WEB_RESOURCE_HOST || `http://${settings.gateHost}:${settings.gatePort}`,
  /**
   * Private lines and invitations show pictures of these hosts and those below them at once. Of a sender with another one, such as that of his login
   * channel, the client takes the address from the server's record.
   */
  avatarHosts: (env.VITE_AVATAR_HOSTS || 'wispwold.example.com').split(','),
  /** Operators run both with HTTPS on port 9002. The internal one is the local game server when nothing else is set. */
  logService: {
    public: env.VITE_LOG_SERVICE || 'https://log.wispwold.example.com:9002',
    internal: env.VITE_INTERNAL_LOG_SERVICE || `http://${settings.gateHost}:${settings.gatePort}`,
  },
}
