import { UserService } from "../../account/user_service.ts";
import { Container } from "../../kit/container.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import { PhotoUtil, type PickedImage } from "../../media/photo_util.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./change_avatar.module.css";
import { updateAvatar } from "./profile_api.ts";

const sources = {
  拍照: () => PhotoUtil.takePhotoAndUpload(useAsAvatar),
  手机相册选择: () => PhotoUtil.pickAndUpload(useAsAvatar),
};
type Source = keyof typeof sources;

/** Lets the user take or choose a picture that shows him. */
export async function changeAvatar(): Promise<void> {
  const source = await showAppGeneralDialog<Source>(<SourceSheet />, {
    background: "var(--surface)",
    label: "更换头像",
  });
  if (source) await sources[source]();
}

async function useAsAvatar({ url }: PickedImage): Promise<void> {
  if (!(await updateAvatar(url)).success) return;
  void Container.find(UserService).applyChange({ avatar: url });
  showToastMessage("修改成功");
}

function SourceSheet() {
  const route = useRoute();
  return (
    <div className={styles.choices}>
      {Object.keys(sources).map((source) => (
        <button key={source} type="button" onClick={() => route.close(source)}>
          {source}
        </button>
      ))}
      <button type="button" className={styles.cancel} onClick={() => route.close()}>
        取消
      </button>
    </div>
  );
}
