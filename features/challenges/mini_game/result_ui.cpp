#include "features/challenges/mini_game/result_ui.h"

#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/level_manager.h"

namespace MiniGame_10 {

void SuccessUI::OnVisible() {
  const LevelManager& levels = Game::Get<LevelManager>();
  const Ref<LevelData> level = levels.GetLevelData(levels.WonLevel());
  if (level) AwardItem::ShowAll(*level, m_awards, *this, m_tfAwards, m_itemAward);
}

void SuccessUI::OnClickNextLevelBtn() { Game::Get<UIManager>().ShowUI<LevelUI>(); }
void FailedUI::OnClickBackBtn() { Game::Get<UIManager>().ShowUI<LevelUI>(); }

}  // namespace MiniGame_10
