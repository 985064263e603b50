/** How the app asks for one page of a long list. */
export interface PageQuery {
  /** Counted from 1. */
  page: number;
  pageSize: number;
}

export const pageOf = <T>(rows: readonly T[], { page, pageSize }: PageQuery): T[] =>
  rows.slice((page - 1) * pageSize, page * pageSize);
