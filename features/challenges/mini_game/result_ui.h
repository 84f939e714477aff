// How a level ended. Each button leads back to the list of levels.
#pragma once

#include "features/challenges/mini_game/level_ui.h"

namespace MiniGame_10 {

struct SuccessUI : Bound<SuccessUI, SuccessUIView, UIBase> {
  void OnVisible() override;
  void OnClickNextLevelBtn();
  void OnClickBackBtn() { OnClickNextLevelBtn(); }

 private:
  std::vector<Handle<AwardItem>> m_awards;
};

struct FailedUI : Bound<FailedUI, FailedUIView, UIBase> {
  void OnClickBackBtn();
};

}  // namespace MiniGame_10
