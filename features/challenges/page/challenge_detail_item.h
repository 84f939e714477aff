// The strip at the foot of a mode's card on the tab of challenges: how often the player may still fight, or when
// the mode opens. Each mode brings its own:
//
//   struct WorldBossStrip : ChallengeDetailItem {
//     void RegisterEvent() override {
//       AddUIEvent<&WorldBossStrip::Refresh>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate);
//     }
//     void Refresh() override { ShowAttempts(WorldBossDataMgr::Instance().GetAttempts()); }
//   };
//
//   AddChallengeStrip<WorldBossStrip>(FuncType::FUNC_TYPE_WORLD_BOSS);
//
// A card whose function is closed has none. Its red point is that of its function (AddRedPoint).
#pragma once

#include "base/ref.h"
#include "features/challenges/page/challenges_ui.h"
#include "ui/window/ui_window_widget.h"

struct Attempts;
namespace ResDef {
enum class FuncType : int32_t;
struct ChallengeConfig;
}  // namespace ResDef

struct ChallengeDetailItem : Bound<ChallengeDetailItem, ChallengeDetailItemView, UIWindowWidget> {
  void Init(Ptr<const ResDef::ChallengeConfig> cfg);

  // --- For each mode to fill in

  virtual void Refresh() = 0;

 protected:
  void ShowText(std::string_view text) { m_textState->SetText(text); }
  // While the mode's activity is on, how many attempts are left; else from when to when it is on.
  void ShowAttempts(const Attempts& attempts);
  void ShowAttempts(int32_t left, int32_t all);

  Ptr<const ResDef::ChallengeConfig> m_cfg;
};

using MakeChallengeStrip = Handle<ChallengeDetailItem> (*)(UIWindowBase& card, Item<ChallengeDetailItemView> from);
void AddChallengeStrip(ResDef::FuncType function, MakeChallengeStrip make);
// Null for a mode without a strip.
MakeChallengeStrip FindChallengeStrip(ResDef::FuncType function);

template <class T>
void AddChallengeStrip(ResDef::FuncType function) {
  AddChallengeStrip(function, [](UIWindowBase& card, Item<ChallengeDetailItemView> from) {
    return Handle<ChallengeDetailItem>(card.CreateWidgetByPrefab<T>(from));
  });
}
