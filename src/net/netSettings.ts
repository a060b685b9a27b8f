import { serverAddress } from '#common/hosts'
import { address, env } from '#common/settings'

/** Addresses that belong to one installation of the servers. A build sets its own through variables of the environment; without them the gate is asked. */
export const netSettings = {
  /** Clients of these gates report to the public log service. */
  publicApiHosts: (env.VITE_PUBLIC_API_HOSTS || 'api.wispwold.example.com,api2.wispwold.example.com').split(','),
  /** The host from which browsers read the maintenance board, and to which addresses without a host belong. */
  get webResourceHost(): string {
    return address(env.VITE_WEB_RESOURCE_HOST) || serverAddress('http')
  },
  /**
   * Private lines and invitations show pictures of these hosts and those below them at once. Of a sender with another one, such as that of his login
   * channel, the client takes the address from the server's record.
   */
  avatarHosts: (env.VITE_AVATAR_HOSTS || 'wispwold.example.com').split(','),
  /** Operators run both with HTTPS on port 9002. One that is set alone serves for both. */
  get logService() {
    const [open, internal] = [address(env.VITE_LOG_SERVICE), address(env.VITE_INTERNAL_LOG_SERVICE)]
    return { public: open || internal || serverAddress('http'), internal: internal || open || serverAddress('http') }
  },
}
