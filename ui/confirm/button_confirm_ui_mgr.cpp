#include "ui/confirm/button_confirm_ui_mgr.h"

#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/player/current_player.h"

namespace {
std::pair<uint64_t, std::string> Own(const std::string& tag) {
  return {CurPlayer() ? CurPlayer()->roleid : 0, tag};
}

template <size_t N>
void RunAction(std::array<Delegate<void()>, N> actions, int32_t index) {
  if (index >= 0 && index < static_cast<int32_t>(N)) actions[index]();
}
}  // namespace

bool ButtonConfirmUIMgr::CheckSkip(const ButtonTipTitleConfirmUIParam& param) const {
  if (!CheckSkip(param.m_showOnceTag, param.m_showOncePrice)) return false;
  RunAction(param.m_arrBtnAction, param.m_btnNum - 1);
  return true;
}

bool ButtonConfirmUIMgr::CheckSkip(const CommonButtonTipUIParam& param) const {
  if (!CheckSkip(param.SkipTags)) return false;
  RunAction(param.BtnAction, param.SkipActionIndex);
  return true;
}

bool ButtonConfirmUIMgr::CheckSkip(const std::string& tag, uint32_t price) const {
  const auto agreed = m_skipList.find(Own(tag));
  return agreed != m_skipList.end() && price <= agreed->second;
}

void ButtonConfirmUIMgr::AddSkip(const std::string& tag, uint32_t price) {
  if (!tag.empty()) m_skipList[Own(tag)] = price;
}

void ButtonConfirmUIMgr::RemoveSkip(const std::string& tag) { m_skipList.erase(Own(tag)); }
