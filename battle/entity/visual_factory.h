// Makes the views of a battle. The client registers, for each kind of entity, how its view is made and freed; a
// battle without registered views is headless.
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
  // Positions and states are read from the entity itself. What is thrown here is reported; the battle goes on.
  virtual void OnEntityEvent(EntityVisualEvent event, const VisualParam& param) = 0;
};

class EntityVisualFactory {
 public:
  using Alloc = Delegate<IEntityVisual*(EntityTypeDefine, Entity&)>;
  using Free = Delegate<void(EntityTypeDefine, IEntityVisual*)>;

  // A GameError when the kind has its views already.
  void RegVisualFactory(EntityTypeDefine typeId, Alloc alloc, Free free);

  // Null for a kind without views.
  IEntityVisual* CreateVisual(Entity& entity, Reporter* reporter);
  // False when nobody frees the views of that kind: the entity then keeps it.
  bool FreeVisual(Entity& entity, IEntityVisual* visual, Reporter* reporter);

  // Records travel in a circle: the one sent last comes back first, as it was left.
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

// Calls out of the battle: an error is reported, with the number of what was told, and stays outside.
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
