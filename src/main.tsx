/*
 * Starts the app in the "root" element, then calls `keepAppOffline` without waiting for it.
 */
import { startApp } from "@/app/startApp";
import { keepAppOffline } from "@/platform/offline";

startApp(document.getElementById("root")!);
void keepAppOffline();
