import type texts from "../../public/res/langs/en.json";
import type shortTexts from "../../public/res/lib_langs/en.json";

type WithoutPlural<K> = K extends `${infer Name}_${"one" | "other"}` ? Name : K;

/** What a text is called, whatever its plural. */
export type TextKey = WithoutPlural<keyof typeof texts>;
export type ShortTextKey = WithoutPlural<keyof typeof shortTexts>;

/** What follows a name and a dot in the keys that begin with them. */
export type TextKeyIn<Name extends string> = TextKey extends infer K
  ? K extends `${Name}.${infer Rest}`
    ? Rest
    : never
  : never;
