// What can be seen in a battle: actors, bullets, board cells, drops and the level itself. It has a place on the
// ground and may have a view. The view hears numbered events and can't answer, so a battle ends the same without
// any view.
#pragma once

#include <string>

#include "battle/entity/entity_transform.h"
#include "battle/entity/visual_events.h"
#include "battle/entity/visual_factory.h"

namespace BattleCore {

class BattleContext;

// Also the key under which views are registered.
enum class EntityTypeDefine : int32_t {
  EntityHero = 1,
  EntityMonster = 2,
  EntityFlyBullet = 3,
  EntityLightChainBullet = 4,
  EntityRayBullet = 5,
  EntityShootPointBullet = 6,
  BattleLevelLogic = 7,
  EntityGridItem = 8,
  EntityDropItem = 9,
  EntityMapGridItem = 10,
  EntityXianFaPlayer = 11,
  EntityFocusLaser = 12,
  EntityPlayer = 13,
  EntityPlant = 14,
  EntityAoShu = 15,
  EntityPet = 16,
};

// How an event waits in the queue of its entity.
enum class Queueing {
  Queue,          // behind the others
  Merge,          // in place of a waiting one of the same number, moved to the end
  Flush,          // and the whole queue goes out at once
  MergeAndFlush,  // both
};

class Entity {
 public:
  // Bullets rest in pools and learn their battle when they are taken out.
  Entity() : transform(*this) {}
  explicit Entity(BattleContext& context) : Entity() { InitEntity(context); }
  virtual ~Entity() = default;
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  virtual std::string name() const = 0;
  virtual EntityTypeDefine GetTypeId() const = 0;

  void InitEntity(BattleContext& context) { m_context = &context; }
  BattleContext& Context() const { return *m_context; }

  void CreateVisual();
  void DestoryVisual();
  // Ask it before you build what an event carries.
  bool HasVisual() const { return m_visual; }
  void SendVisualEvent(EntityVisualEvent event, const VisualParam& param = {},
                       Queueing queueing = Queueing::Queue) {
    if (m_visual) QueueVisualEvent(event, param, queueing);
  }
  void SendVisualEvent(EntityVisualEvent event, Queueing queueing) { SendVisualEvent(event, {}, queueing); }
  // The record comes from earlier events as they left it: `fill` sets every field.
  //   logic.SendVisualRecord<PlayerPlantAddGoldParam>(event, [&](auto& record) { record.playerId = ...; });
  template <class T, class Fill>
  void SendVisualRecord(EntityVisualEvent event, Fill&& fill, Queueing queueing = Queueing::Queue) {
    if (!m_visual) return;
    Ref<Boxed<T>> record = Factory().template CreateEventParam<T>(event);
    fill(record->Value);
    QueueVisualEvent(event, record, queueing);
  }
  void FlushVisualEvent() {
    if (!m_events.empty()) DispatchVisualEvents();
  }

  // For entities that go back to their pool.
  void ClearWhenInPool();

  EntityTransform transform;

 protected:
  friend class EntityTransform;
  virtual void OnPlaceChanged() {}

 private:
  struct VisualEvent {
    EntityVisualEvent id = EntityVisualEvent::BASE_BEGIN;
    VisualParam param;
  };

  EntityVisualFactory& Factory() const;
  void QueueVisualEvent(EntityVisualEvent event, const VisualParam& param, Queueing queueing);
  bool MergeVisualEvent(EntityVisualEvent event, const VisualParam& param);
  void DispatchVisualEvents();

  BattleContext* m_context = nullptr;
  IEntityVisual* m_visual = nullptr;
  std::vector<VisualEvent> m_events;
  bool m_dispatching = false;
};

}  // namespace BattleCore
