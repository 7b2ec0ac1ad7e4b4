/** Tells the page where one books which kind of offer it was opened for. */
export const ViewKindCodes = {
  package: 1,
  tour: 2,
  activity: 3,
  lodging: 4,
  transfer: 5,
  rentHouse: 6,
  rentCar: 7,
} as const;
