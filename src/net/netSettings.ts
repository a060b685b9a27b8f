/** Addresses that belong to an installation of the servers. The start-up may replace them. */
export const netSettings = {
  /** Reached without encryption although its name would ask for it. */
  testApiHost: 'test-api.wispwold.example.com',
  /** Gate hosts of the public game: their clients report to the public log service. */
  publicApiHosts: ['api.wispwold.example.com', 'api2.wispwold.example.com'],
  logService: {
    public: 'https://log.wispwold.example.com:9002',
    internal: 'https://log.wispwold.example:9002',
  },
}
