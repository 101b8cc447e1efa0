import { documentsPath, storedPath, temporaryPath } from "@/platform/FileStore";

/** All that archives hold, but for the database, which is no file. */
export const dataFolder = storedPath("verolind_data");
export const imagesFolder = `${dataFolder}/images`;

/** Pictures on their way in. They take their place when the records that name them are there. */
export const incomingImages = `${documentsPath}/incoming`;
export const incomingDatabaseFile = `${temporaryPath}/incoming.db`;
/** Beside the databases that are in use. */
export const incomingDatabase = "incoming.db";
/** The live one, while another library comes into it. */
export const joinedDatabase = "joined.db";
