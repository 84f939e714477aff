// What the window of a battle, the merge board and the tutorial ask of each other, and how a room adds widgets to
// the window. Each of them may be missing at any time.
//
//   void InGame_battle_modes() {
//     AddHudWidget<BattleReplicaWidget>(ResDef::ChapterType::CHAPTER_TYPE_REPLICA, HudPlace::OtherInfo);
//   }
//
// The window stays for all stages of a chapter. Each of them is a battle of its own, and when one can't begin
// there is none. So a widget keeps no pointer into the battle: it asks again each time, and fills itself when it
// is made and at OnGameplayStart.
#pragma once

#include <span>

#include "config/rows/challenge.h"
#include "features/battle/hud/announcer.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
class BattleItemData;
}
struct BattleMergeUIItem;

// The panels behind buttons (Statistics, BossInfo, RewardTask, Bag) are made when they are first opened, and shown
// and hidden with Show: they refresh in OnVisible. Widgets of the other places are made with the window.
enum class HudPlace {
  OtherInfo,
  Merge,
  Exp,
  MonsterWarning,
  BornNodes,
  Statistics,
  WaveTip,
  BossInfo,
  RewardTask,
  Bag,
  Mechanics,  // beside the button of the chapter's mechanics
};

// The merge board: BattleMergeUIWidget.
class MergeBoard {
 public:
  virtual ~MergeBoard() = default;
  virtual bool RefreshChipState() = 0;  // whether this chapter has a wish pool
  virtual void SetActiveBottomUIState(bool isOn) = 0;
  // --- For the tutorial.
  virtual Handle<BattleMergeUIItem> GetItemByID(uint32_t itemId) = 0;
  struct First {
    uint32_t uid = 0;
    Vec3 place;
  };
  virtual First GetFirstItemUidAndPos(bool (*isWanted)(uint32_t uid)) = 0;
  virtual uint32_t GetCurDragItemUid() = 0;
  virtual Vec3 GetMoveGridPosByItemID(int32_t cell) = 0;  // where a cell is on the screen; zero without one
  virtual bool IsWishPoolShown() = 0;                     // the pool lies over cells
};

// The window: BattleMainUI.
class BattleHud {
 public:
  virtual ~BattleHud() = default;
  virtual Handle<Node> Place(HudPlace place) = 0;
  virtual Handle<Node> GetMergeDragCtrlUI() = 0;  // the node that takes drags over the whole field
  virtual void RefreshGold() = 0;
  virtual Vec3 GetGoldNodePos() = 0;  // where coins fly to, and what happens when they arrive
  virtual void PlayGetGoldEffect() = 0;
  virtual Vec3 GetChipNodePos() = 0;
  virtual void PlayGetChipEffect() = 0;
  virtual void SetSpeedBtnActive(bool isOn) = 0;
  virtual void ShowHideWaveBornNode(bool isOn) = 0;
  virtual MergeBoard* Board() = 0;

  Announcer Announcements;
  // Only one panel unfolds over the field: tell it when one opens, and the one before closes.
  void OnPanelOpen(Delegate<void()> close);

  static BattleHud* Open() { return m_open; }  // null without a window

 protected:
  static inline BattleHud* m_open = nullptr;

 private:
  Delegate<void()> m_closePanel;
};

// The tutorial. Without one everything is allowed.
class BattleGuide {
 public:
  virtual ~BattleGuide() = default;
  virtual bool IsInForceGuide() { return false; }
  virtual bool IsSubCtrl() { return false; }
  virtual bool CheckGuideMoveItem(const BattleCore::BattleItemData&) { return true; }
  virtual bool CheckMoveItemGridVaild(int32_t /*itemId*/, int32_t /*cell*/) { return true; }
  virtual void OnBagItemDrag(bool /*isBack*/) {}
  virtual void StartWeakGuide(int32_t /*guideId*/) {}
};
BattleGuide& Guide();
void SetGuide(BattleGuide* guide);  // Null: there is no tutorial any more.

// Each room names its widgets of a mode; the window makes them in this order.
using MakeHudWidget = Handle<UIWindowWidget> (*)(UIWindowBase& window, Handle<Node> parent);
void AddHudWidget(ResDef::ChapterType mode, HudPlace place, MakeHudWidget make);

// For widgets that belong to all modes with such a place.
constexpr ResDef::ChapterType kEveryMode{};

// Its layout has the name of the class.
template <class T>
void AddHudWidget(ResDef::ChapterType mode, HudPlace place) {
  AddHudWidget(mode, place, [](UIWindowBase& window, Handle<Node> parent) -> Handle<UIWindowWidget> {
    return window.CreateWidgetByType<T>(parent);
  });
}

struct HudWidget {
  ResDef::ChapterType mode;
  HudPlace place;
  MakeHudWidget make;
};
std::span<const HudWidget> HudWidgets();
