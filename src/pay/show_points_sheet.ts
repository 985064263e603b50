export const showPointsSheet = async (_: object): Promise<string> => "cancel";
