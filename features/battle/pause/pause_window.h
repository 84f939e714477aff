// The battle stands still: what the player has learned in it, who has done how much damage, and the ways out.
#pragma once

#include "client/battle/control/game_speed.h"
#include "features/battle/hud/learned_builds.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

struct BattlePauseDamageWidget;
struct ChapterAttributeItem;

struct BattlePauseUI : Bound<BattlePauseUI, BattlePauseUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }
  void OnCreate() override;
  void OnClickContinueBtn() { Close(); }
  void OnClickSettingBtn();
  void OnClickEndBtn();
  void OnClickOpenDebugInfoBtn();

 private:
  BattlePause m_pause;
  BattleUIStatData m_statData;
  Ref<SwitchPageMgr> m_switchPageMgr;
  int32_t m_curClickOpenDebugInfoClickCnt = 0;
};

// Both pages are filled when they are seen first: nothing changes while the battle stands still.
struct BattlePauseSkillPage : Bound<BattlePauseSkillPage, BattlePauseSkillPageView, ChildPageBase> {
  void OnInitData() override;

 private:
  void CreateAttribute();

  Handle<BattlePauseSkillActorItem> m_playerActor;
  std::vector<Handle<BattlePauseSkillActorItem>> m_plantList;  // and pets
  std::vector<Handle<BattlePauseSkillItem>> m_globalList;
  std::vector<Handle<ChapterAttributeItem>> m_attributeList;
};

struct BattlePauseDamagePagewActorWidget
    : Bound<BattlePauseDamagePagewActorWidget, BattlePauseDamagePagewActorWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RefreshPlayerInfo(const BattleUIStatData& stats);
  void RefreshActorInfo(const BattleActorData& actor, const BattleUIStatData& stats);

 private:
  void ShowBars(DamageShare damage, const BattleUIStatData& stats);
  Handle<CommHeadItem> m_commHeadItem;
  std::vector<Handle<BattlePauseDamageWidget>> m_damageList;
};

struct BattlePauseDamagePage : Bound<BattlePauseDamagePage, BattlePauseDamagePageView, ChildPageBase> {
  void OnInitData() override;

 private:
  std::vector<Handle<BattlePauseDamagePagewActorWidget>> m_actorList;
};
