/** What a video shows at this moment, cut to the part that can be seen. */
export async function photographVideo(video: HTMLVideoElement): Promise<File> {
  const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
  const scale = Math.min(videoWidth / clientWidth, videoHeight / clientHeight);
  const [width, height] = [Math.round(clientWidth * scale), Math.round(clientHeight * scale)];
  const canvas = new OffscreenCanvas(width, height);
  const place = [(videoWidth - width) / 2, (videoHeight - height) / 2] as const;
  canvas.getContext("2d")!.drawImage(video, ...place, width, height, 0, 0, width, height);
  const picture = await canvas.convertToBlob({ type: "image/jpeg", quality: 0.9 });
  return new File([picture], `ocr_camera_${Date.now()}.jpg`, { type: picture.type });
}
