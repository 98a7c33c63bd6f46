import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-notifications-permission-step', template: '' })
export class NotificationsPermissionStepComponent {}
