import { StorageService } from "../../core/storage/storage_service.ts";

const agreedKey = "agree";

/** Whether the user has agreed to the privacy policy. Until then nothing may be collected or sent. */
export const hasAgreed = (): boolean => StorageService.getBool(agreedKey);

export const storeAgreement = () => StorageService.setBool(agreedKey, true);
