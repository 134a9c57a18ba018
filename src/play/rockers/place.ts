/** Where the left thumb rests. A touch anywhere in it brings the joystick there. */
export const rockerPlace = { edge: { left: 0, bottom: 96 }, size: [300, 215] } as const;
