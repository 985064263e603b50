/** The address of one of the app's own pictures, named as in "assets/images/common/loading_a.gif". */
export const assetUrl = (name: string) => `/${name.replace(/\.\w+$/, ".svg")}`;
