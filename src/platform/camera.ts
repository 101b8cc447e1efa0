/** Shows the rear camera's picture in a video. Answers with what stops it. */
export async function openCamera(
  video: HTMLVideoElement,
  width: number,
  height: number,
): Promise<() => void> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: "environment", width: { ideal: width }, height: { ideal: height } },
  });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    video.srcObject = stream;
    await video.play();
    return stop;
  } catch (error) {
    stop();
    throw error;
  }
}
