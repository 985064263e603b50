/*
 * Chooses the company whose odds are shown and writes its id to the config store. The stored list
 * is applied first, then the server is asked; a reply with companies in it is applied as well and
 * replaces the stored list for the next start.
 */
import { AppConfigStore } from "../../core/config/config_store.ts";
import { type Infer, int, record, rowsOf, text, unread } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Wanted } from "../../core/net/wanted.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";

const OddsCompanyModel = record({
  id: int,
  /** 2 for the company whose odds the lists show. */
  d: int,
  name: text,
  line: unread(text),
});
type OddsCompanyModel = Infer<typeof OddsCompanyModel>;

const OddsCompanies = rowsOf(OddsCompanyModel);

const fetchOddsCompanies = () =>
  AppNetwork.post("/odds/app-odds-do/oddsCompany", { model: OddsCompanies, data: {}, showToast: false });

const storageKey = "unit_control";

/** Finds out whose odds the lists show. The last known companies serve until the server has told. */
export async function loadOddsCompanies(): Promise<void> {
  choose(StorageService.readModel(storageKey, OddsCompanies) ?? []);
  await new Wanted(fetchOddsCompanies, keep).load();
}

async function keep(companies: OddsCompanyModel[]): Promise<void> {
  // An empty reply would overwrite the stored companies, so the earlier choice stands.
  if (companies.length === 0) return;
  choose(companies);
  await StorageService.writeJson(storageKey, OddsCompanies.toJson(companies));
}

function choose(companies: readonly OddsCompanyModel[]): void {
  // The first match wins: ids 4, 7 and 8 with d 1, 2 and 2 give 7. Without a match the store keeps
  // its id and nobody is notified.
  const chosen = companies.find(({ d }) => d === 2);
  if (!chosen) return;
  const config = Container.find(AppConfigStore);
  config.oddsCompanyId = chosen.id;
  // Comes after the id is set, so that a view listening for "odds", such as FootballRowOdds, reads
  // the new one.
  config.notify("odds");
}
