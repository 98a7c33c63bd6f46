import { TestBed } from '@angular/core/testing';
import { RichtextEditorService } from './richtext-editor.service';
test('x', () => {
  const service = TestBed.inject(RichtextEditorService);
  expect(service).toBeTruthy();
});
