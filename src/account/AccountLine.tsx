import styles from "./AccountLine.module.css";
import { ProviderIcon } from "./ProviderIcon";

interface AccountLineProps {
  email: string | null;
  providerIds: readonly string[];
}

/** An account as its reader knows it: how he signs in, and his address. */
export function AccountLine({ email, providerIds }: AccountLineProps) {
  return (
    <span className={styles.account}>
      {providerIds.map((provider) => (
        <ProviderIcon key={provider} provider={provider} size={16} />
      ))}
      <span className={styles.email} dir="ltr">
        {email}
      </span>
    </span>
  );
}
