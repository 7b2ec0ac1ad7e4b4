/*
 * Tests the message field together with a parent that clears the text as soon as it is sent.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MessageField } from './message-field';

it('sends each text once, even if it was not drawn yet, and keeps what is typed next', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(MessageField);
  const text = signal('');
  fixture.componentRef.setInput('text', text);
  fixture.componentRef.setInput('placeholder', '');
  const sent: string[] = [];
  // Plays the parent: it reads the text first, then clears it.
  fixture.componentInstance.sent.subscribe(() => {
    sent.push(text());
    text.set('');
  });
  await fixture.whenStable();
  const area: HTMLTextAreaElement = fixture.nativeElement.querySelector('textarea');
  // Adds one letter at a time, with an event for each, as a keyboard would.
  const type = (letters: string) => {
    for (const letter of letters) {
      area.value += letter;
      area.dispatchEvent(new InputEvent('input'));
    }
  };
  for (const line of ['Hola', 'Adiós']) {
    type(line);
    // No key event comes first, so the field sees neither Shift nor a repeated key.
    area.dispatchEvent(new InputEvent('beforeinput', { inputType: 'insertLineBreak' }));
  }
  // Nothing was drawn between the two lines. Had the area kept its old text, the second entry
  // would be "HolaAdiós".
  expect(sent).toEqual(['Hola', 'Adiós']);
  await fixture.whenStable();
  expect(area.value).toBe('');
  type('¿Y');
  await fixture.whenStable();
  type(' tú?');
  await fixture.whenStable();
  expect([area.value, text()]).toEqual(['¿Y tú?', '¿Y tú?']);
});
