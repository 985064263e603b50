/** What the phone tells of itself. A browser gives out neither its Android id nor its advertising id. */
export const DeviceInfo = {
  androidId: async () => "",
  advertisingId: async () => "",
  userAgent: async () => navigator.userAgent,
};
