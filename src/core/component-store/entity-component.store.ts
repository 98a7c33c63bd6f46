import { ComponentStore } from '@ngrx/component-store';
import {
  Comparer,
  EntityMap,
  EntityMapOne,
  EntityState,
  IdSelector,
  Predicate,
  Update,
  createEntityAdapter,
} from '@ngrx/entity';
import { Observable } from 'rxjs';

type Id = string | number;
type CollectionState<Entity, Extra> = EntityState<Entity> & Extra;

/**
 * A component store for a collection of entities by id, beside whatever else the subclass keeps. With a comparer the
 * entities are kept in its order, otherwise in that of their arrival.
 */
export abstract class EntityComponentStore<Entity extends object, Extra extends object = object> extends ComponentStore<
  CollectionState<Entity, Extra>
> {
  private readonly adapter = createEntityAdapter<Entity>({
    selectId: this.selectId,
    sortComparer: this.sortComparer,
  });
  private readonly selectors = this.adapter.getSelectors();

  readonly all$ = this.select((state) => this.selectors.selectAll(state));
  readonly entities$ = this.select(({ entities }) => entities);
  readonly ids$ = this.select(({ ids }) => ids);
  readonly total$ = this.select(({ ids }) => ids.length);

  // Each takes a value, or a stream of values
  /** Leaves an entity alone that is there already. */
  readonly addOne = this.change<Entity>(this.adapter.addOne);
  readonly addMany = this.change<Entity[]>(this.adapter.addMany);
  /** Replaces an entity that is there already. */
  readonly setOne = this.change<Entity>(this.adapter.setOne);
  /** Replaces the whole collection. */
  readonly setAll = this.change<Entity[]>(this.adapter.setAll);
  /** Merges the given fields into an entity that is there already. */
  readonly upsertOne = this.change<Entity>(this.adapter.upsertOne);
  readonly upsertMany = this.change<Entity[]>(this.adapter.upsertMany);
  readonly updateOne = this.change<Update<Entity>>(this.adapter.updateOne);
  readonly updateMany = this.change<Update<Entity>[]>(this.adapter.updateMany);
  readonly mapItem = this.change<EntityMapOne<Entity>>(this.adapter.mapOne);
  readonly mapMany = this.change<EntityMap<Entity>>(this.adapter.map);
  readonly removeOne = this.change<Id>((id, state) => this.adapter.removeOne(id as string, state));
  readonly removeMany = this.change<Id[] | Predicate<Entity>>((which, state) =>
    this.adapter.removeMany(which as string[], state),
  );
  readonly removeManyByPredicate = this.removeMany;
  readonly removeAll = this.change<void>((_, state) => this.adapter.removeAll(state));

  constructor(
    extraState: Extra = {} as Extra,
    private readonly selectId: IdSelector<Entity> = (entity) => (entity as { id: string }).id,
    private readonly sortComparer: Comparer<Entity> | false = false,
  ) {
    super({ ...extraState, ids: [], entities: {} });
  }

  itemById$(id: Id): Observable<Entity | undefined> {
    return this.select(({ entities }) => entities[id]);
  }

  private change<Value>(
    apply: (value: Value, state: CollectionState<Entity, Extra>) => CollectionState<Entity, Extra>,
  ) {
    return this.updater<Value>((state, value): CollectionState<Entity, Extra> => apply(value, state));
  }
}
