import { useEffect } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PrimaryButton } from "../../ui/controls/primary_button.tsx";
import { Spinner } from "../../ui/controls/spinner.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useLostPicture } from "../../ui/images/lost_pictures.ts";
import { fetchShownPicture, saveImageBytesToGallery } from "../../ui/images/save_image.ts";
import { showLoadingOverlay } from "../../ui/overlay/loading_overlay.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import { fetchGroupQr } from "./group_api.ts";
import styles from "./group_qr_code.module.css";

interface GroupQrCodeViewProps {
  groupId: number;
  groupName: string;
  groupLogo: string;
}

const groupPicture = "assets/images/chat/chat_group.png";

/** The code with which others join a group. */
export function GroupQrCodeView({ groupId, groupName, groupLogo }: GroupQrCodeViewProps) {
  const code = useLoaded(async () => (groupId === 0 ? ApiResponse.of({ qrUrl: "" }) : fetchGroupQr(groupId)));
  useEffect(() => {
    if (code.state === LoadingState.failure) showUnlessTold("获取群聊码失败");
  }, [code.state]);
  const address = code.data?.qrUrl.trim() ?? "";
  return (
    <PlainPage
      title="群聊码"
      bottom={
        <div className={styles.bottom}>
          <PrimaryButton onClick={() => saveToGallery(address)}>保存到相册</PrimaryButton>
        </div>
      }
    >
      <section className={styles.card}>
        <AppImage src={groupLogo || groupPicture} placeholder={groupPicture} width={64} radius={32} />
        {groupName && <h2>{groupName}</h2>}
        <div className={styles.code}>
          {code.state === LoadingState.loading ? (
            <Spinner />
          ) : address === "" ? (
            "暂无群聊码"
          ) : (
            <CodePicture address={address} />
          )}
        </div>
      </section>
    </PlainPage>
  );
}

function CodePicture({ address }: { address: string }) {
  const { isMissing, onLoad, onError } = useLostPicture(address);
  return isMissing ? "群聊码加载失败" : <img src={address} alt="群聊码" onLoad={onLoad} onError={onError} />;
}

async function saveToGallery(address: string): Promise<void> {
  if (address === "") return showToastMessage("暂无可保存的群聊码");
  const isStillHere = AppRouter.markPlace();
  const loading = showLoadingOverlay({ status: "保存中..." });
  const picture = await fetchShownPicture(address).catch(() => null);
  loading.dispose();
  if (picture) await saveImageBytesToGallery(picture, isStillHere);
  else showToastMessage("保存相册失败");
}
