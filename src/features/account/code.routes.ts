import { Routes } from '@angular/router';
import { CodePageComponent } from './profile/code-page/code-page.component';

export const routes: Routes = [{ path: '', component: CodePageComponent }];
