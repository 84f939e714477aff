// All resource levels at once: the free attempts of every page, and more for diamonds.
#pragma once

#include "features/challenges/res_levels/res_levels_ui.h"
#include "game/tables/challenge_config_managers.h"
#include "ui/window/ui_window.h"

namespace ResDef {
enum class CurrencyType : int32_t;
}

// Who lacks gold for more attempts is led to the shop.
bool CanPayForLevels(ResDef::CurrencyType currency, uint32_t cost);

// What can be swept now, and what more of it would cost.
struct SweepOffer {
  int32_t Mode = 0;  // ChapterType
  int32_t Free = 0;
  int32_t Buys = 0;  // as many as the player can pay for; all if he can pay for none
  ResDef::CurrencyType Currency{};
  int32_t Cost = 0;
  bool HasWon = false;  // the player has won a level of any page: else there is nothing to sweep
};
SweepOffer GetSweepOffer(const ChallengeConfigMgr::Cfgs& pages);

// Asks the player, or tells him why nothing can be swept.
void OfferSweepOfAll(const ChallengeConfigMgr::Cfgs& pages);

struct ResSweepTipUI : Bound<ResSweepTipUI, ResSweepTipUIView, UIWindow> {
  void OnCreate() override;
  void RegisterEvent() override;
  // Shows the offer of these pages, and keeps it up to date when attempts come back meanwhile.
  void Follow(const ChallengeConfigMgr::Cfgs& pages);
  void SetData(const SweepOffer& offer);
  void OnToggleBtnChange(bool isOn);
  void OnClickConfirmBtn();
  void OnClickCancelBtn() { Close(); }

 private:
  void Refresh();
  void UpdateContent();
  bool Buys() const;
  void KeepChoice() const;

  ChallengeConfigMgr::Cfgs m_pages;
  SweepOffer m_offer;
  bool m_isBuy = true;  // attempts, too: his choice also holds on the days after
};
