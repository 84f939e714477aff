// Values of an entity for developers. Its view is told when they change.
#pragma once

#include "base/debug_info.h"
#include "battle/entity/entity.h"

namespace BattleCore {

class EntityDebuger : public DebugInfo {
 public:
  explicit EntityDebuger(Entity& ownEntity) : m_ownEntity(ownEntity) {}

 protected:
  void OnChange() override {
    m_ownEntity.SendVisualEvent(EntityVisualEvent::BASE_DEBUGER_CHANGE, Queueing::Merge);
  }

 private:
  Entity& m_ownEntity;
};

}  // namespace BattleCore
