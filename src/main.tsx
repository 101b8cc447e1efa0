import { startApp } from "@/app/startApp";
import { keepAppOffline } from "@/platform/offline";

void startApp();
void keepAppOffline();
