#include "ui/reward/show_prizes.h"

#include "proto/item.h"
#include "ui/window/ui_sys.h"

void ShowPrizes(const Prizes& prizes) {
  if (!prizes.Awards || prizes.Awards->AwardItemCnt == 0) return prizes.OnClose();
  if (GetRewardUI::HoldsBack(Delegate<void()>::Fn(&UISys::Mgr(), [=] { ShowPrizes(prizes); }))) return;
  const auto fill = [&](Handle<GetRewardUI> window) {
    window->Init(prizes.Awards, prizes.WithExperience, prizes.Look, prizes.IsApart, prizes.Sound);
    if (!prizes.Title.empty()) window->SetTitleText(prizes.Title);
    window->SetTextInfo(prizes.Info, !prizes.Info.empty());
    window->SetCloseActionCall(prizes.OnClose);
  };
  UISys::Mgr().ShowWindowAsync<GetRewardUI>(fill, false, prizes.PopsIn);
}
