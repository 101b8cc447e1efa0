/*
 * Describes the tables of collections and series, which share their sort and text fields.
 */
import { fields, StoreTable } from "../StoreTable";

const lists = { otherSorts: fields("created_at", "updated_at", "name"), texts: fields("name") };

export const collectionTable = new StoreTable("collections", "text", lists);
export const seriesTable = new StoreTable("series", "text", lists);
