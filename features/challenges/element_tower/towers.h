// What the windows of the towers share.
#pragma once

#include <string>

#include "client/challenges/element_tower_data_mgr.h"
#include "engine/scene/node.h"
#include "features/challenges/element_tower/element_tower_ui.h"

struct UIActorWidget;
struct UISpineWidget;
class UIWindowBase;
namespace ResDef {
struct ElementTowerChapterConfig;
}

// The pictures of a tower's floors.
enum class TowerPicture : int32_t { Wall = 1, WonWall, Sign, Fog = 5 };
std::string PictureOf(const ElementTower& tower, TowerPicture picture);

// Counts from 1.
int32_t FloorOf(const ElementTower& tower, int32_t chapterId);

// The monster that waits on a floor: one figure at a time.
class TowerBoss {
 public:
  struct Look {
    float Scale = 1, Up = 0;
  };
  void Show(UIWindowBase& owner, Handle<Node> place, const ResDef::ElementTowerChapterConfig& floor, Look look);
  void Hide();

 private:
  Handle<UISpineWidget> m_model;
  Handle<UIActorWidget> m_figure;
};

// Opens the ranking, or the rewards for heights, of that tower.
void ShowTowerRanking(const ElementTower& tower);
void ShowTowerRewards(const ElementTower& tower);

// Each file names its windows.
void AddTowerWindows();
void AddFloorWindows();
void AddTowerRewardWindows();
void AddLineUpWindow();
