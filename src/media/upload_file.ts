import { isJsonMap } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { ApiResponse } from "../core/net/api_response.ts";

/** Sends a file to the backend, which answers with its address: empty when it names none, null when it says something else. */
export async function uploadFile(
  file: Blob,
  name: string,
  options?: { showToast: boolean },
): Promise<ApiResponse<string | null>> {
  const form = new FormData();
  form.append("path", name);
  form.append("files", file, name);
  return ApiResponse.map(await AppNetwork.uploadImages(form, options), addressIn);
}

/** The answer is the file's record, or a list of one. */
function addressIn(data: unknown): string | null {
  const file: unknown = Array.isArray(data) ? data[0] : data;
  return isJsonMap(file) ? String(file.url ?? "") : null;
}
