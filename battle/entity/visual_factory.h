// Makes the views of a battle. For each kind of entity the client registers functions that make and free its
// views. Without them the battle runs without pictures.
#pragma once

#include "base/delegate.h"
#include "base/format.h"
#include "battle/entity/visual_events.h"
#include "battle/entity/visual_param.h"
#include "battle/frame/reporter.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class Entity;
enum class EntityTypeDefine : int32_t;

class IEntityVisual {
 public:
  virtual ~IEntityVisual() = default;
  // `param` doesn't have the entity's place or state: read them there. Errors are reported; the battle goes on.
  virtual void OnEntityEvent(EntityVisualEvent event, const VisualParam& param) = 0;
};

class EntityVisualFactory {
 public:
  using Alloc = Delegate<IEntityVisual*(EntityTypeDefine, Entity&)>;
  using Free = Delegate<void(EntityTypeDefine, IEntityVisual*)>;

  // Raises a GameError when this kind of entity has its functions already.
  void RegVisualFactory(EntityTypeDefine typeId, Alloc alloc, Free free);

  // Null when no views are registered for this kind.
  IEntityVisual* CreateVisual(Entity& entity, Reporter* reporter);
  // False when no function for this kind is registered: then the entity keeps its view.
  bool FreeVisual(Entity& entity, IEntityVisual* visual, Reporter* reporter);

  // Records are used again, beginning with the one sent last, and still have their old values.
  template <class T>
  Ref<Boxed<T>> CreateEventParam(EntityVisualEvent event) {
    OrderedList<Ref<RefCounted>>& free = m_freeRecords[event];
    if (free.Empty()) return MakeRef<Boxed<T>>();
    return Ref<Boxed<T>>(static_cast<Boxed<T>*>(free.RemoveLast().Get()));
  }
  void FreeEventParam(EntityVisualEvent event, const VisualParam& param);

 private:
  struct Kind {
    Alloc alloc;
    Free free;
  };
  FlatMap<EntityTypeDefine, Kind> m_kinds;
  FlatMap<EntityVisualEvent, OrderedList<Ref<RefCounted>>> m_freeRecords;
};

// Calls a view from the battle. Its errors are reported with `number`, and don't reach the battle.
//   GuardView(reporter, "[Exception]OnBuffAdd. buffId:{0}.", buffId, [&] { ... });
template <class N, class F>
void GuardView(Reporter* reporter, std::string_view place, N number, F&& call) {
  try {
    call();
  } catch (const std::exception& error) {
    if (!reporter) return;
    const std::string text = Format(place, number);
    reporter->ReportException(text, error.what());
    reporter->Report(ReportLevel::Warning, text + "||" + error.what());
  }
}

}  // namespace BattleCore
