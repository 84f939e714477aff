// What is special about the chapter, beside the button that asks for it.
#pragma once

#include "features/battle/main/battle_main_ui.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct ChapterMechanicsConfig;
struct ChpaterMechanics;
}  // namespace ResDef

struct BattleChapterMechanicsItem
    : Bound<BattleChapterMechanicsItem, BattleChapterMechanicsItemView, UIWindowWidget> {
  void Init(const ResDef::ChpaterMechanics& data);
};

struct BattleChapterMechanicsUI : Bound<BattleChapterMechanicsUI, BattleChapterMechanicsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  // `button`: where on the screen the button stands that the player has tapped.
  void Init(const ResDef::ChapterMechanicsConfig& cfg, Vec3 button);

 private:
  std::vector<Handle<BattleChapterMechanicsItem>> m_itemList;
};

// None when the chapter has nothing special.
Ptr<const ResDef::ChapterMechanicsConfig> MechanicsOfChapter();
