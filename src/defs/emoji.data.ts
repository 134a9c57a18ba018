/** Keys of the chat's faces, in the order of their panel; each is a frame of "ChatWin/emoji.plist". */
export const emojiKeys: readonly string[] = Array.from(
  { length: 47 },
  (_, i) => `face_${String(i + 1).padStart(2, '0')}`,
);
