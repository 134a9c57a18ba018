/** Asks the player to turn a phone that is held upright, which would show the game as a narrow strip. */
export function askToTurn(frame: HTMLElement) {
  const sign = document.createElement('div');
  sign.textContent = '请将手机横过来';
  Object.assign(sign.style, {
    position: 'fixed',
    inset: '0',
    zIndex: '10',
    alignItems: 'center',
    justifyContent: 'center',
    background: '#14100c',
    color: '#e8d9b0',
    font: '24px UiSans, sans-serif',
  });
  const upright = matchMedia('(orientation: portrait) and (pointer: coarse)');
  const show = () => {
    sign.style.display = upright.matches ? 'flex' : 'none';
  };
  upright.addEventListener('change', show);
  show();
  frame.append(sign);
}
