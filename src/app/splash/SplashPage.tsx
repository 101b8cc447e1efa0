import { useEffect } from "react";
import { replacePage } from "@/ui/navigation/navigator";
import { usePage } from "@/ui/navigation/useRoute";

declare module "@/ui/navigation/screens" {
  interface Screens {
    splash: object;
  }
}

export function SplashPage() {
  const page = usePage<"splash">();
  useEffect(() => {
    replacePage(page, "main");
  }, [page]);
  return <p>Verolind</p>;
}
