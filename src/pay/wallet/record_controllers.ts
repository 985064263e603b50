import { Controller } from "../../kit/controller.ts";
import { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import {
  fetchGoldRecordDetail,
  fetchGoldRecords,
  fetchPointsRecords,
  type GoldRecord,
  type PointsRecord,
  recordPageSize,
} from "./wallet_records.ts";

export class GoldDetailController extends Controller {
  readonly records = this.own(
    new LoadedPages<GoldRecord>(fetchGoldRecords, () => this.notify(), {
      rowKey: ({ id }) => id,
      pageSize: recordPageSize,
    }),
  );

  override onInit(): void {
    void this.records.load();
  }
}

export class PointsRecordController extends Controller {
  readonly records = this.own(
    new LoadedPages<PointsRecord>(fetchPointsRecords, () => this.notify(), {
      rowKey: (record) => JSON.stringify(record), // they have no ids
      pageSize: recordPageSize,
    }),
  );

  override onInit(): void {
    void this.records.load();
  }
}

/** Shows the record that the list had, then what the backend knows beyond it. */
export class GoldRecordDetailController extends Controller {
  constructor(public record: GoldRecord) {
    super();
  }

  override onInit(): void {
    if (this.record.id !== "") void this.load();
  }

  private async load(): Promise<void> {
    const { success, data } = await fetchGoldRecordDetail(this.record.id);
    if (success && data) this.record = data;
    this.notify();
  }
}
