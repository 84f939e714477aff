// What belongs to battles for stars: skills that the player chooses at their beginning, and their results.
#pragma once

#include "client/battle/control/game_speed.h"
#include "features/battle/result/result_pages.h"
#include "features/challenges/three_star/three_star_ui.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/star_condition/three_star_tip_widget.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

namespace BattleCore {
struct RandomBuildNormalData;
}

struct ThreeStarSelectSkillItem
    : Bound<ThreeStarSelectSkillItem, ThreeStarSelectSkillItemView, UIEventItem<ThreeStarSelectSkillItem>> {
  void InitSkillItem(uint32_t buildID);
  void Choose(bool isChosen);
  bool IsShow = false;  // chosen

 private:
  Handle<UISpineWidget> m_actorModel;
};

// The player takes so many of the skills; when his time is over, the clock takes the rest. The battle waits.
struct ThreeStarSelectSkillUI : Bound<ThreeStarSelectSkillUI, ThreeStarSelectSkillUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }
  void OnCreate() override;
  void InitUI(const BattleCore::RandomBuildNormalData& offer);
  void OnClickSelectBtn();

 private:
  void ShowChapter();
  void OnClickItem(Handle<ThreeStarSelectSkillItem> item);
  void ShowChoice();
  void OnSecond();
  void ChooseRest();
  void Send();
  int32_t ChosenCount() const;

  BattlePause m_pause;
  uint32_t m_gid = 0;
  int32_t m_maxSelectCnt = 0;
  int32_t m_selectTime = 0;      // seconds left
  bool m_isInAutoClose = false;  // the clock has chosen
  std::vector<Handle<ThreeStarSelectSkillItem>> m_itemList;
  std::vector<Handle<ChapterAttributeItem>> m_attrItemList;
  std::vector<Handle<ThreeStarTipWidget>> m_tipList;
  Handle<GameTimer> m_lastTimer;
};

// How far the player came, and which stars that has earned.
struct ThreeStarResultTipsWidget
    : Bound<ThreeStarResultTipsWidget, ThreeStarResultTipsWidgetView, UIWindowWidget> {
  void Init(const net::CSNotifyFinChapter& finData, bool isWin);

 private:
  std::vector<Handle<ThreeStarTipWidget>> m_tipList;
};

struct ThreeStarWinResultPage : Bound<ThreeStarWinResultPage, ThreeStarWinResultPageView, ResultPage> {
  void Init(const Ref<net::CSNotifyFinChapter>& finData, bool isWin, bool isBattle) override;
};
struct ThreeStarLoseResultPage : Bound<ThreeStarLoseResultPage, ThreeStarLoseResultPageView, ResultPage> {
  void Init(const Ref<net::CSNotifyFinChapter>& finData, bool isWin, bool isBattle) override;
};
