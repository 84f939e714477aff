/*
 * Links each event into its dispatcher's list as it is constructed, and adds the event's name to
 * its reports.
 */
#include "battle/actor/actor_event_dispatcher.h"

#include "battle/frame/battle_context.h"

namespace BattleCore {

// The new event becomes the head, so the list runs against the order of construction.
ActorEventBase::ActorEventBase(ActorEntityEventDispatcher& dispatcher, const char* name)
    : m_dispatcher(dispatcher), m_name(name), m_next(std::exchange(dispatcher.m_events, this)) {}

void ActorEventBase::Report(ReportLevel level, const char* text) const {
  m_dispatcher.m_context.Report(level, std::string(text) + m_name);
}

}  // namespace BattleCore
