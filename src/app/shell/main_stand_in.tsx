import { ExitConfirmScope } from "./exit_confirm_scope.tsx";

/** Until the main tabs are here. */
export function MainStandIn() {
  return (
    <ExitConfirmScope>
      <h1>首页</h1>
    </ExitConfirmScope>
  );
}
