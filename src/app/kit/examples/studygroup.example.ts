/*
 * Opens the study group modal for a study set that is loaded by its id. The calls run strictly one
 * after the other: load the study set, fetch its group, then open the modal with that same study
 * set.
 */
import { Component, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudygroupModalService } from '@/features/library/studygroup/studygroup-modal.service';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-studygroup-example',
  imports: [ExampleComponent],
  template: `
    <app-example name="Study group" usage="studygroupModalService.openStudygroupModal({ studyset })">
      <button class="secondary-button" data-cy="studygroup" type="button" (click)="open(20)">Mia leads it</button>
    </app-example>
  `,
})
export class StudygroupExample {
  private readonly studygroupModalService = inject(StudygroupModalService);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studysetsService = inject(StudysetsService);

  protected async open(id: number): Promise<void> {
    const studyset = await firstValueFrom(this.studysetsService.getStudyset(id));
    // The result is dropped, but waiting for it keeps the modal from opening before the fetch has
    // answered. If this or the request above fails, the await throws and the modal stays closed.
    await firstValueFrom(this.studygroupsProxyService.fetchStudygroup(studyset));
    await this.studygroupModalService.openStudygroupModal({ studyset });
  }
}
