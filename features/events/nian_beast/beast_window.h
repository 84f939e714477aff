// The window of the beast: until it comes, the players who hit it hardest are shown; then the player shoots at it,
// once or ten times.
#pragma once

#include <vector>

#include "base/number.h"
#include "features/events/nian_beast/celebration_data_mgr.h"
#include "features/events/nian_beast/nian_beast_ui.h"
#include "proto/rank.h"
#include "ui/currency/currency_display_block.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/window/ui_window.h"

constexpr int32_t kBeastRanking = ToInt(net::CSRankIDCommonList::RANKID_SPRING_NIEN);

struct NianBeastUI : Bound<NianBeastUI, NianBeastUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override { EndShow(); }

  void OnClickRankBtn();
  void OnClickRuleBtn();
  void OnClickOneBtn() { SelectShots(true); }
  void OnClickTenCostBtn() { SelectShots(false); }
  void OnClickLaunchBtn();
  void OnToggleSkipAnimChange(bool isOn);

 private:
  using Reply = Ref<net::CSSpringNienShotRes>;

  void Init();
  void RefreshUI();
  void RefreshPhase();
  void ShowModel(Handle<UISpineWidget>& model, CelebrationDataMgr::Model which, Handle<Node> parent);
  void ReqRankData();
  void OnRankDataChange();
  void SelectShots(bool isOne);
  void Shoot();

  // --- What a shot looks like (shot_show.cpp)
  void OnSpringNianShotRes(const Reply& reply);
  void PlayAnim(const Reply& reply);
  void Later(float seconds, std::function<void()> then);
  void Flash();
  void Hit();
  void ShowDamage(const Reply& reply);
  void ShowPrizes();
  void EndShow();

  bool m_isOneDraw = true;
  NianBeastActivityType m_curActivityType{};
  int64_t m_nextPhaseAt = INT64_MAX;  // server seconds
  bool m_isFirstOpen = true;          // the ranking hasn't been asked for since the server told the activity
  Handle<CurrencyDisplayBlock> m_topCurrencyBar;
  Handle<CommTitleWidget> m_titleWidget;
  Handle<RankTopThreeInfoWidget> m_podium;
  Handle<UISpineWidget> m_nianUISpine, m_paoTaiUISpine, m_lampUISpine;

  std::vector<Handle<GameTimer>> m_showTimers;
  Reply m_playing;                          // the shot that is being seen, while the music rests
  Handle<UIEffectGo> m_paoKou1, m_paoKou2;  // at the muzzle
  Handle<UIEffectGo> m_paoJi1, m_paoJi2;    // where the beast is hit
};
