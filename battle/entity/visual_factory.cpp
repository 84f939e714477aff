#include "battle/entity/visual_factory.h"

#include "battle/entity/entity.h"

namespace BattleCore {

void EntityVisualFactory::RegVisualFactory(EntityTypeDefine typeId, Alloc alloc, Free free) {
  if (m_kinds.Add(typeId, {std::move(alloc), std::move(free)})) return;
  throw GameError(Format("views of entity type {0} are registered twice", typeId));
}

IEntityVisual* EntityVisualFactory::CreateVisual(Entity& entity, Reporter* reporter) {
  const EntityTypeDefine typeId = entity.GetTypeId();
  const Kind* kind = m_kinds.Find(typeId);
  IEntityVisual* visual = nullptr;
  if (!kind || !kind->alloc) return visual;
  GuardView(reporter, "[Exception]EntityVisualFactory.CreateVisual. typeId:{0}.", typeId,
            [&] { visual = kind->alloc(typeId, entity); });
  return visual;
}

bool EntityVisualFactory::FreeVisual(Entity& entity, IEntityVisual* visual, Reporter* reporter) {
  const EntityTypeDefine typeId = entity.GetTypeId();
  const Kind* kind = m_kinds.Find(typeId);
  if (!kind || !kind->free) return false;
  GuardView(reporter, "[Exception]EntityVisualFactory.FreeVisual. typeId:{0}.", typeId,
            [&] { kind->free(typeId, visual); });
  return true;
}

void EntityVisualFactory::FreeEventParam(EntityVisualEvent event, const VisualParam& param) {
  OrderedList<Ref<RefCounted>>* free = m_freeRecords.Find(event);
  if (free && param.AnyRecord()) free->Add(param.AnyRecord());
}

}  // namespace BattleCore
