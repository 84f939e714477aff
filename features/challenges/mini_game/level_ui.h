// The list of levels: where the small game begins, and where the player comes back to after each of them.
#pragma once

#include "features/challenges/mini_game/level_data.h"
#include "features/challenges/mini_game/mini_game_ui.h"
#include "features/challenges/mini_game/ui_manager.h"

namespace MiniGame_10 {

// What a level gives: a picture in its frame, and how many.
struct AwardItem : Bound<AwardItem, AwardItemView, UIWindowWidget> {
  // Fills three places; those without a reward are hidden.
  static void ShowAll(const LevelData& level, std::vector<Handle<AwardItem>>& items, UIWindowBase& screen,
                      Handle<Node> parent, Item<AwardItemView> from);
};

struct LevelUI;

struct StageItem : Bound<StageItem, StageItemView, UIWindowWidget> {
  // Without a level the row is blank.
  void Init(const Ref<LevelData>& level, LevelUI& list);
  void OnClickFightBtn();
  void OnClickAwardPreviewBtn();

 private:
  void ShowPassed();

  Ref<LevelData> levelData;
  Handle<LevelUI> m_list;
};

struct LevelUI : Bound<LevelUI, LevelUIView, UIBase> {
  void OnCreate() override;
  void OnVisible() override { InitLevelUI(); }
  void OnDestroy() override;

  void ShowAwards(const LevelData& level);
  void OnClickAwardPanelBtn() { m_btnAwardPanel->SetActive(false); }
  void OnClickBackBtn();  // leaves the small game

 private:
  void InitLevelUI();
  void OnDataChg();

  std::vector<Handle<StageItem>> m_rows;
  std::vector<Handle<AwardItem>> m_awards;
};

}  // namespace MiniGame_10
