/** The open book of the app, in the colours of the theme. */
export function AppLogo({ size }: { size: number }) {
  return (
    <svg width={size} height={size * 0.75} viewBox="86 120 340 256" aria-hidden="true">
      <path
        d="M256 190c-42-30-100-38-164-26v212c64-12 122-4 164 26 42-30 100-38 164-26V164c-64-12-122-4-164 26z"
        transform="translate(0 -30)"
        fill="var(--secondary)"
      />
      <path d="M256 172c-36-30-86-40-142-30v206c56-10 106 0 142 30z" fill="var(--primary)" />
      <path d="M256 172c36-30 86-40 142-30v206c-56-10-106 0-142 30z" fill="var(--primary-light)" />
      <path d="M312 142c18-4 34-5 50-4v118l-25-20-25 24z" fill="var(--secondary)" />
      <path
        d="M146 196c26-2 52 4 76 16M146 242c26-2 52 4 76 16M146 288c26-2 52 4 76 16"
        fill="none"
        stroke="var(--on-primary)"
        strokeWidth="14"
        strokeLinecap="round"
        opacity="0.5"
      />
    </svg>
  );
}
