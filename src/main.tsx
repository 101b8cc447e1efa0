import { keepAppOffline } from "@/platform/offline";

document.getElementById("root")!.textContent = "Verolind";
void keepAppOffline();
