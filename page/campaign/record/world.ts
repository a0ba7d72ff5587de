export interface Fact {
  t: string;
  src: string;
  day: number;
}

export interface Moment {
  day: number;
  time: string;
  /** How many turns were told by then: models forget to move the clock. */
  turn?: number;
}

/** A person, a place or a trader of the world memory; the id's beginning tells which. */
export interface Contact {
  id: string;
  name: string;
  role: string;
  status: string;
  facts: Fact[];
  firstSeen?: Moment;
  lastSeen?: Moment;
  aka?: string[];
  mergedIds?: string[];
  personality?: string;
  relationship?: string;
  services?: string;
  limits?: string;
  mapStatus?: string;
  region?: string;
  parent?: string;
  parentByGM?: boolean;
  dir?: string;
  areas?: string[];
  links?: string[];
  at?: string;
  g?: string;
  regular?: boolean;
  regularByPlayer?: boolean;
  seen?: number;
}

export interface SellerStock {
  seller: string;
  item: string;
  qty: number | null;
  price: number | null;
  unit: string;
  notes: string;
}
