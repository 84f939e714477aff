// Waits until something happens on the player's farm for which a guide waits.
#pragma once

#include "client/guide/guide_targets.h"
#include "game/event/vq_event_dispatcher.h"

class ForceGuideTrigger {
 public:
  ForceGuideTrigger() = default;
  ForceGuideTrigger(const ForceGuideTrigger&) = delete;
  ~ForceGuideTrigger() { ClearRegisterEvent(); }

  // Calls `cb` each time, until ClearRegisterEvent. `param`: only for this tab or decoration.
  void InitTrigger(ForceGuideTriggerType type, Delegate<void()> cb, std::string_view param);
  // Calls `errCB` when the farm is further than the guide already.
  void InitTrigger(ForceGuideTriggerType type, Delegate<void()> cb, Delegate<void()> errCB);
  void ClearRegisterEvent();

 private:
  void RegisterEvent(ForceGuideTriggerType type);
  EventLink Listen();
  void OnHomePageShow();
  void OnGrowth(int32_t land, uint8_t before, uint8_t now);
  void OnShown() { m_triggeredCB(); }
  void OnDecorationTab(uint8_t tab) { OnNumber(tab); }
  void OnDecorationItem(int32_t item) { OnNumber(item); }
  void OnNumber(int32_t number);

  ForceGuideTriggerType m_curType = ForceGuideTriggerType::NONE;
  EventLink m_link, m_growth;
  Delegate<void()> m_triggeredCB, m_errorCB;
  std::string m_paramStr;
};
