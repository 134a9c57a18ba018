/** Keys of the chat's emoji, in the order of their panel; each is the name of a frame in "ChatWin/emoji.plist". */
export const emojiKeys: readonly string[] = Array.from(
  { length: 47 },
  (_, i) => `face_${String(i + 1).padStart(2, '0')}`,
);
