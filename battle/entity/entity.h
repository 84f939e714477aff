// The base of everything in a battle that can be seen: actors, bullets, cells, drops and the level itself. An
// entity has a place on the ground, and may have a view. The view gets numbered events and can't answer, so the
// battle ends the same without any view.
#pragma once

#include <string>

#include "battle/entity/entity_transform.h"
#include "battle/entity/visual_events.h"
#include "battle/entity/visual_factory.h"

namespace BattleCore {

class BattleContext;

// The kinds of entities. Views are registered by these numbers.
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

// How an event is added to the queue of its entity.
enum class Queueing {
  Queue,          // behind all others
  Merge,          // replaces a waiting event of the same number, and goes to the end
  Flush,          // like Queue, but the whole queue is sent at once
  MergeAndFlush,  // like Merge, but the whole queue is sent at once
};

class Entity {
 public:
  // Without a context, for bullets: they rest in pools, and get their battle when they are taken out.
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
  // Check it before you build the parameters of an event.
  bool HasVisual() const { return m_visual; }
  void SendVisualEvent(EntityVisualEvent event, const VisualParam& param = {},
                       Queueing queueing = Queueing::Queue) {
    if (m_visual) QueueVisualEvent(event, param, queueing);
  }
  void SendVisualEvent(EntityVisualEvent event, Queueing queueing) { SendVisualEvent(event, {}, queueing); }
  // Sends a record. It may still have the values of an earlier event, so `fill` must set every field.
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

  // For entities that go back to a pool.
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
