#include "game/event/vq_event_dispatcher.h"

#include "core/log/vq_logger.h"

std::vector<VqEventDelegateBase*>& VqEventDispatcher::m_eventTable = *new std::vector<VqEventDelegateBase*>;

VqEventDelegateBase*& VqEventDispatcher::Place(int32_t eventType) {
  if (static_cast<size_t>(eventType) >= m_eventTable.size()) m_eventTable.resize(eventType + 1);
  return m_eventTable[eventType];
}

void VqEventDispatcher::RemoveListener(EventLink link) {
  if (link) Find(link.EventType)->Remove(link.Number);
}

void VqEventDelegateBase::ReportRepeated() { VqLogger::EditorFatal("repeate add handler"); }

void VqEventDelegateBase::ReportMissing() const {
  VqLogger::EditorFatal("delete handle failed, not exist, EvntId: {0}", StringId::HashToString(m_eventType));
}
