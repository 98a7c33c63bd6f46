/*
 * Opens the document viewer page for the slideset id in the address.
 */
import { Routes } from '@angular/router';
import { DocumentViewerPageComponent } from './viewer/document-viewer-page.component';

export const routes: Routes = [{ path: ':slidesetId', title: 'Document', component: DocumentViewerPageComponent }];
