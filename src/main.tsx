import { startApp } from "@/app/startApp";
import { keepAppOffline } from "@/platform/offline";
import "@/app/launch.css";

startApp(document.getElementById("root")!);
void keepAppOffline();
