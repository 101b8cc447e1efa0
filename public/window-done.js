// The last page of a window in which the reader signed in elsewhere: tells the app how it went.
const error = new URLSearchParams(location.search).get("error");
new BroadcastChannel("verolind-window").postMessage(error || location.hash.slice(1) || "done");
window.close();
// It was no window of its own, but the app's.
setTimeout(() => location.replace("/"), 1000);
