/** Whether the device has a network. That the server answers is another matter. */
export class ConnectivityService {
  isConnected(): boolean {
    return navigator.onLine;
  }

  /** Tells every change, and nothing twice. */
  listen(listener: (isConnected: boolean) => void): () => void {
    let last = this.isConnected();
    const check = () => {
      if (this.isConnected() === last) return;
      last = !last;
      listener(last);
    };
    addEventListener("online", check);
    addEventListener("offline", check);
    return () => {
      removeEventListener("online", check);
      removeEventListener("offline", check);
    };
  }
}
