import type { Plugin } from "vite";

const IMPORT = /import \{([^}]+)\} from "(@fortawesome\/[\w-]+-svg-icons)";/g;
const ICON = "\0icon:";

/**
 * Builds each icon as a module of its own. All icons of a set are one module, which can't be divided: whatever icon any
 * page uses would be loaded with the first page.
 */
export function separateIcons(): Plugin {
  return {
    name: "separate-icons",
    apply: "build",
    transform(code) {
      if (!code.includes("@fortawesome/")) return;
      return code.replace(IMPORT, (_, names: string, set: string) =>
        names
          .split(",")
          .map((name) => name.trim())
          .filter(Boolean)
          .map((name) => `import { ${name} } from "${ICON}${set}/${name.split(" ")[0]}";`)
          .join(""),
      );
    },
    resolveId: (id) => (id.startsWith(ICON) ? id : undefined),
    async load(id) {
      if (!id.startsWith(ICON)) return;
      const [owner, set, name] = id.slice(ICON.length).split("/");
      const icons = await import(`${owner}/${set}`);
      return `export const ${name} = ${JSON.stringify(icons[name!])};`;
    },
  };
}
