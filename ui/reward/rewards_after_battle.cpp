#include "ui/reward/rewards_after_battle.h"

#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/late_prizes.h"
#include "game/player/features.h"
#include "ui/item/booty_base_show_data.h"
#include "ui/item/booty_helper.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/show_reward.h"

static std::vector<Ref<BootyBaseShowData>> kept;

void RewardsAfterBattle::Keep(const std::vector<Ref<BootyBaseShowData>>& records) {
  kept.insert(kept.end(), records.begin(), records.end());
}
void RewardsAfterBattle::ShowSoon(const Ref<net::CSBootyAwardList>& prizes) {
  const bool isFighting = Features().IsRunningBattle() || UISys::Mgr().GetUIWindowByType("MiniGameRoot");
  if (!isFighting) return ShowReward(prizes, false, false);
  if (const auto records = BootyHelper::GetBootyBaseShowDataList(prizes, false)) Keep(records->List);
}
void RewardsAfterBattle::RegUIMessage() {
  GameEvent::AddListener<&RewardsAfterBattle::Show>(ICommUI_Event::MainUIShowed, this);
  OnLatePrizes.Add(decltype(OnLatePrizes)::Listener::Plain<&RewardsAfterBattle::ShowSoon>());
  Features().OnRoleLogout.Add<&RewardsAfterBattle::Forget>(this);
}
void RewardsAfterBattle::Show() {
  if (kept.empty()) return;
  UISys::Mgr().ShowWindowAsync<GetRewardUI>(
      [](Handle<GetRewardUI> window) { window->ShowAgain(std::exchange(kept, {})); });
}
void RewardsAfterBattle::Forget() { kept.clear(); }
