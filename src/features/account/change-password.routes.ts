import { Routes } from '@angular/router';
import { ChangePasswordPageComponent } from './login/change-password-page/change-password-page.component';

export const routes: Routes = [{ path: '', component: ChangePasswordPageComponent }];
