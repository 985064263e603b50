import { useRoute } from "../../kit/page_stack_view.tsx";

/** Stands in for the pages that have not been built. */
export function ComingSoonPage() {
  const { close } = useRoute();
  return (
    <>
      <header>
        <button type="button" aria-label="返回" onClick={() => close()}>
          ‹
        </button>
      </header>
      <p>该功能即将上线</p>
    </>
  );
}
