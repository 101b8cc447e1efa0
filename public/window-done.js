// The last page of a window in which the reader signed in elsewhere: tells the app how it went.
new BroadcastChannel("verolind-window").postMessage(location.hash.slice(1));
window.close();
// It was no window of its own, but the app's.
setTimeout(() => location.replace("/"), 1000);
