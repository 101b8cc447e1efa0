import { useState } from "react";
import { ColorArea } from "react-aria-components/ColorArea";
import {
  type Color,
  ColorThumb,
  ColorWheel,
  ColorWheelTrack,
  parseColor,
} from "react-aria-components/ColorWheel";
import { type ArgbColor, argb, channelsOf } from "@/model/settings/colors";
import styles from "./ColorWheelPicker.module.css";

interface ColorWheelPickerProps {
  color: ArgbColor;
  onChange: (color: ArgbColor) => void;
}

const RADIUS = 95;
const RING = 16;

function toWheel(color: ArgbColor): Color {
  const { alpha, red, green, blue } = channelsOf(color);
  return parseColor(`rgba(${red}, ${green}, ${blue}, ${alpha / 255})`).toFormat("hsb");
}

function fromWheel(color: Color): ArgbColor {
  const rgb = color.toFormat("rgba");
  const channel = (name: "red" | "green" | "blue") => Math.round(rgb.getChannelValue(name));
  return argb(
    Math.round(rgb.getChannelValue("alpha") * 255),
    channel("red"),
    channel("green"),
    channel("blue"),
  );
}

/** A ring of hues around a square of their shades. */
export function ColorWheelPicker({ color, onChange }: ColorWheelPickerProps) {
  // Grey and black have no hue of their own: the wheel remembers where it stood.
  const [shown, setShown] = useState({ color, onWheel: toWheel(color) });
  if (shown.color !== color) setShown({ color, onWheel: toWheel(color) });

  function change(onWheel: Color): void {
    const chosen = fromWheel(onWheel);
    setShown({ color: chosen, onWheel });
    onChange(chosen);
  }

  return (
    <div className={styles.wheel}>
      <ColorWheel value={shown.onWheel} onChange={change} outerRadius={RADIUS} innerRadius={RADIUS - RING}>
        <ColorWheelTrack />
        <ColorThumb className={styles.thumb} />
      </ColorWheel>
      <ColorArea
        className={styles.area}
        colorSpace="hsb"
        xChannel="saturation"
        yChannel="brightness"
        value={shown.onWheel}
        onChange={change}
      >
        <ColorThumb className={styles.thumb} />
      </ColorArea>
    </div>
  );
}
