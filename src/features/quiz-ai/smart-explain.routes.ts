import { Routes } from '@angular/router';
import { StubPageComponent } from '@/ui/widgets/stub-page/stub-page.component';

export const routes: Routes = [{ path: '', title: 'Smart explain', component: StubPageComponent }];
