import "../../ui/theme.css";

export function AppRoot() {
  return <main className="app_frame">赛澜汇</main>;
}
