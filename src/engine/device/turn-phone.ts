/** Asks the player to turn a phone that is held upright, which would show the game as a narrow strip. */
export function showRotatePrompt(container: HTMLElement) {
  const prompt = document.createElement('div');
  prompt.textContent = '请将手机横过来';
  Object.assign(prompt.style, {
    position: 'fixed',
    inset: '0',
    zIndex: '10',
    alignItems: 'center',
    justifyContent: 'center',
    background: '#14100c',
    color: '#e8d9b0',
    font: '24px UiSans, sans-serif',
  });
  const portraitQuery = matchMedia('(orientation: portrait) and (pointer: coarse)');
  const updateVisibility = () => {
    prompt.style.display = portraitQuery.matches ? 'flex' : 'none';
  };
  portraitQuery.addEventListener('change', updateVisibility);
  updateVisibility();
  container.append(prompt);
}
