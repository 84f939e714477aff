/*
 * Connects an entity with its view: the factory makes and frees the view, and events wait in a
 * queue until a flush sends them in order. Merging keeps only the latest of several equal events.
 * Parameters go back to the factory once they are replaced or sent, so a view must not keep them.
 */
#include "battle/entity/entity.h"

#include <algorithm>

#include "battle/frame/battle_context.h"

namespace BattleCore {
namespace {

// Events whose parameter is a player: they are merged only with those for the same player.
bool IsOfPlayer(EntityVisualEvent event) {
  using enum EntityVisualEvent;
  // An event of this sort that is missing here would let one player's event replace another's.
  return event == LEVEL_PLAYER_REFRESH_REQUIRED_CHG || event == PLAYER_LEARN_ROTATE_GRID_SKILL ||
         event == LEVEL_GEN_REWARD_TASK || event == LEVEL_REWARD_TASK_STATE_CHG ||
         event == LEVEL_PLANT_ENTITY_REACH_MAX || event == DEBUG_BATTLE_PLANT_ENTITY_CNT_CHG;
}

}  // namespace

EntityVisualFactory& Entity::Factory() const { return *m_context->visualFactory; }

void Entity::CreateVisual() {
  if (!m_visual) m_visual = Factory().CreateVisual(*this, m_context->reporter);
}

void Entity::DestoryVisual() {
  // If the factory doesn't free the view, the entity keeps it and goes on sending to it.
  if (m_visual && Factory().FreeVisual(*this, m_visual, m_context->reporter)) m_visual = nullptr;
}

void Entity::ClearWhenInPool() {
  DestoryVisual();
  m_events.clear();
  transform.ClearPosition();
}

void Entity::QueueVisualEvent(EntityVisualEvent event, const VisualParam& param, Queueing queueing) {
  const bool merge = queueing == Queueing::Merge || queueing == Queueing::MergeAndFlush;
  if (!merge || !MergeVisualEvent(event, param)) m_events.push_back({event, param});
  if (queueing == Queueing::Flush || queueing == Queueing::MergeAndFlush) DispatchVisualEvents();
}

bool Entity::MergeVisualEvent(EntityVisualEvent event, const VisualParam& param) {
  const bool isOfPlayer = IsOfPlayer(event);
  const auto waiting = std::find_if(m_events.begin(), m_events.end(), [&](const VisualEvent& each) {
    return each.id == event && (!isOfPlayer || each.param.Number() == param.Number());
  });
  if (waiting == m_events.end()) return false;
  // The old parameter must go back before it is overwritten, or nobody could return it.
  Factory().FreeEventParam(event, waiting->param);
  waiting->param = param;
  // Moves it to the end and keeps the order of the others: A B C becomes B C A.
  std::rotate(waiting, waiting + 1, m_events.end());
  return true;
}

void Entity::DispatchVisualEvents() {
  if (m_dispatching) return;  // a view may cause new events, which the running loop also sends
  m_dispatching = true;
  // Counts by index and copies each event, because a view may add events and so move the vector's
  // memory. The view itself may also go away meanwhile, which ends the loop.
  for (size_t i = 0; i < m_events.size() && m_visual; ++i) {
    const VisualEvent event = m_events[i];
    m_events[i].id = EntityVisualEvent::BASE_BEGIN;  // so that later events of this kind don't merge with it
    GuardView(m_context->reporter, "[Exception]sendVisualEvent error!eventId:{0}.", event.id,
              [&] { m_visual->OnEntityEvent(event.id, event.param); });
    Factory().FreeEventParam(event.id, event.param);
  }
  m_events.clear();
  m_dispatching = false;
}

}  // namespace BattleCore
