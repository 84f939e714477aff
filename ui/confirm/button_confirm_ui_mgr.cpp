#include "ui/confirm/button_confirm_ui_mgr.h"

#include <algorithm>

#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/common_button_tip_ui_param.h"

namespace {
template <size_t N>
void RunAction(std::array<Delegate<void()>, N> actions, int32_t index) {
  if (index >= 0 && index < static_cast<int32_t>(N)) actions[index]();
}
}  // namespace

bool ButtonConfirmUIMgr::CheckSkip(const ButtonTipTitleConfirmUIParam& param) const {
  if (!CheckSkip(param.m_showOnceTag)) return false;
  RunAction(param.m_arrBtnAction, param.m_btnNum - 1);
  return true;
}

bool ButtonConfirmUIMgr::CheckSkip(const CommonButtonTipUIParam& param) const {
  if (!CheckSkip(param.SkipTags)) return false;
  RunAction(param.BtnAction, param.SkipActionIndex);
  return true;
}

bool ButtonConfirmUIMgr::CheckSkip(const std::string& tag) const {
  return !tag.empty() && std::find(m_skipList.begin(), m_skipList.end(), tag) != m_skipList.end();
}

void ButtonConfirmUIMgr::AddSkip(const std::string& tag) {
  if (!tag.empty() && !CheckSkip(tag)) m_skipList.push_back(tag);
}

void ButtonConfirmUIMgr::RemoveSkip(const std::string& tag) { std::erase(m_skipList, tag); }
