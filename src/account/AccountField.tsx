import { faEnvelope, faEye, faEyeSlash, faKey } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { LabelledTextField, type LabelledTextFieldProps } from "@/ui/fields/LabelledTextField";
import { Icon } from "@/ui/icons/Icon";

/** Neither is to be corrected by the keyboard. */
const asTyped = { autoCapitalize: "none", autoCorrect: "off", spellCheck: false };

export function EmailField(props: Partial<LabelledTextFieldProps>) {
  return (
    <LabelledTextField
      {...asTyped}
      label={translate("account.email")}
      prefix={<Icon icon={faEnvelope} size={16} color="var(--text-soft)" />}
      inputMode="email"
      autoComplete="username"
      enterKeyHint="next"
      {...props}
    />
  );
}

export function PasswordField(props: Partial<LabelledTextFieldProps>) {
  const [isHidden, setHidden] = useState(true);
  return (
    <LabelledTextField
      {...asTyped}
      label={translate("account.password")}
      prefix={<Icon icon={faKey} size={16} color="var(--text-soft)" />}
      type={isHidden ? "password" : "text"}
      suffix={
        <IconTapButton
          icon={isHidden ? faEyeSlash : faEye}
          label={translate(isHidden ? "account.showPassword" : "account.hidePassword")}
          size={16}
          color="var(--text-soft)"
          onTap={() => setHidden(!isHidden)}
        />
      }
      enterKeyHint="done"
      {...props}
    />
  );
}
