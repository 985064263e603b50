import { useEffect } from "react";
import { Session } from "../../core/session.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";

/** For pages that show what belongs to the user: they go when the user signs out, also from below other pages. */
export function useCloseAtLogout(): void {
  const route = useRoute();
  useEffect(() => {
    const listener = Session.changes.on(() => {
      if (!Session.isSignedIn) route.close();
    });
    return () => listener.dispose();
  }, [route]);
}
