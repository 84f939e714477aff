// The windows of the two bosses that everybody fights: that of this server, and that of all servers.
#pragma once

#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/player_level.h"
#include "features/challenges/bosses/bosses_ui.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/window/ui_window.h"

namespace ResDef {
struct ChapterConfig;
}
namespace net {
enum class CSRankIDCommonList : int32_t;
enum class ShopType : int32_t;
}  // namespace net
struct Ranking;

// How they differ.
struct BossKind {
  BossDataMgr& (*Boss)();
  net::CSRankIDCommonList Ranking;
  net::ShopType Shop;
  ResDef::CurrencyType Coin;
  int32_t Texts;  // the number before the first text of this boss; enum Texts has their order
};

struct BossWindow : Bound<BossWindow, BossWindowView, UIWindow> {
  explicit BossWindow(const BossKind& kind) : m_kind(kind) {}
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickBackBtn() { Close(); }
  void OnClickHelpBtn();
  void OnClickRewardBtn();
  void OnClickDuiHuanBtn();
  void OnClickShowRankBtn();
  void OnClickChallengeBtn();
  void OnClickAddBtn();
  void OnClickSaoDangBtn();

 protected:
  // --- For each of the two windows to fill in
  virtual void ShowBoss() = 0;
  virtual void ShowTopThree(const Ranking& ranking) = 0;

  BossDataMgr& Boss() const { return m_kind.Boss(); }
  std::string DamageText(int64_t damage) const;
  void ShowFigure(uint32_t model, float scale);

  Handle<UIActorWidget> m_actorModel;

 private:
  void Init();
  void ShowTimes();
  void RefreshRankUI();
  void OnBossData();
  void AskForPlaces();
  void OnNextOpenTime(int32_t activity, int32_t openTime);
  template <class... A>
  std::string Words(int32_t which, const A&... values) const;

  const BossKind& m_kind;
  Ptr<const ResDef::ChapterConfig> m_chapterCfg;
  bool m_wasPaid = false;  // the last sweep that he agreed to had a price
};
