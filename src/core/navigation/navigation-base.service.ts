/** The ways that layers below the navigation service need. */
export abstract class NavigationBaseService {
  abstract navigateToLibrary(): Promise<boolean>;
}
