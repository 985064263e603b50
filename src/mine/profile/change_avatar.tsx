import { UserService } from "../../account/user_service.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { PhotoUtil } from "../../media/photo_util.tsx";
import { showChoiceSheet } from "../../ui/dialogs/choice_sheet.tsx";
import { updateAvatar } from "./profile_api.ts";

const sources = {
  拍照: PhotoUtil.takePhotoAndUpload,
  手机相册选择: PhotoUtil.pickAndUpload,
};
type Source = keyof typeof sources;

/** Lets the user take or choose a picture that shows him. */
export async function changeAvatar(): Promise<void> {
  const source = await showChoiceSheet(Object.keys(sources) as Source[], { label: "更换头像" });
  if (!source) return;
  const { userId } = Session;
  await sources[source](({ url }) => setAvatar(url, userId));
}

/** Another window of the app may have signed in somebody else meanwhile. */
async function setAvatar(url: string, userId: string): Promise<void> {
  if (userId !== Session.userId) return;
  if (await Container.find(UserService).followChange(updateAvatar(url), { avatar: url }))
    showToastMessage("修改成功");
}
