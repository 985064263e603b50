/** The vendor's service that knows which advertisement led to this install. In a browser it knows of none. */
export const Attribution = {
  async start(_options: { userUniqueId: string }): Promise<void> {},
  clickId: async () => "",
};
