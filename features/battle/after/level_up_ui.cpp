#include "core/time/game_timer.h"
#include "features/battle/after/after_battle.h"
#include "features/battle/after/after_battle_ui.h"
#include "game/data/box_net_mgr.h"
#include "game/event/ICommUI.h"
#include "game/player/current_player.h"
#include "game/tables/common_effect_id.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/button/ui_button.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

struct LevelUpUI : Bound<LevelUpUI, LevelUpUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }  // a tap on the shade goes on, too
  bool PopsIn() override { return false; }

  void OnCreate() override {
    constexpr int32_t kSysSoundPlayerLvUp = 243;
    GoOnByAnyTap(Delegate<void()>::Of<&LevelUpUI::GoOn>(this));
    UIButton::PlaySound(kSysSoundPlayerLvUp);
    CreateUIEffect(EffectLevelUpUI_Text, m_tfEffTextLevelUp);
    m_effTextBg = CreateUIEffect(EffectLevelUpUI_Text_Bg, m_tfEffImgLevelUp);
    CreateUIEffect(EffectLevelUpUI_Bg, m_tfEffLevelUpBg);
    CreateUIEffect(EffectLevelUpUI_Boom, m_tfEffBoom);
    CreateUIEffect(EffectLevelUpUI_Appear, m_tfEffAppear);
    CreateUIEffect(EffectLevelUpUI_GuangZhuan, m_tfEffGuangZhu);
    RefreshUI();
    CreateUIEffect(EffectDengJiTiSheng, m_tfEffctRoot);
  }
  // Whoever waits for this window to close goes on.
  void OnDestroy() override { GameEvent::Get<ICommUI>().OnLevelUpUIClose(); }
  void OnSortingOrderChg() override {
    if (m_effTextBg) m_effTextBg->AddUIEffectSortingLayer(0);
  }

 private:
  void RefreshUI() {
    constexpr int32_t kSysSoundRoleUpgrade = 1001;
    if (!CurPlayer()) {  // the player has just logged out
      GameTimerMgr::Instance().CreateOnceFrameTimer("LevelUpUI", GameTimerAction::Of<&LevelUpUI::Close>(this));
      return;
    }
    m_textLastLv->SetText(std::to_string(CurPlayer()->OldLevel));
    m_textCurrLv->SetText(std::to_string(CurPlayer()->Level()));
    m_rewards = StartCoroutine("InitLevelUpUIReward", RefeshReward(this, false));
    UIButton::PlaySound(kSysSoundRoleUpgrade);
  }

  // A hasty tap shows the rewards that are still to come, the next one closes.
  void GoOn() {
    if (!m_rewards) return Close();
    StopCoroutine(std::exchange(m_rewards, nullptr));
    StartCoroutine("InitLevelUpUIReward", RefeshReward(this, true));
    ShowsNews();
  }

  static Routine RefeshReward(LevelUpUI* self, bool isHasty) {
    constexpr float kFirst = 1, kNext = 0.2f;
    if (!isHasty) co_await WaitRealSeconds(kFirst);
    const Ref<net::CSBootyAwardList> rewards = BoxNetMgr::Instance().m_lvUpBootyList;
    if (!rewards) co_return;
    self->AdjustIconNum(self->m_items, rewards->AwardItemCnt, self->m_tfRewardRoot, self->m_itemReward);
    for (Handle<RewardItem> item : self->m_items) item->Show(false);
    for (int32_t i = 0; i < rewards->AwardItemCnt; ++i) {
      self->m_items[i]->Show(rewards->AwardItem[i]);
      self->m_items[i]->SetKuangEff(true);
      if (!isHasty) co_await WaitRealSeconds(kNext);
    }
  }

  Handle<UIEffectGo> m_effTextBg;
  std::vector<Handle<RewardItem>> m_items;
  GameCoroutine m_rewards;  // none once all are shown
};

void RegisterLevelUp() { RegisterWindows<LevelUpUI>(); }
