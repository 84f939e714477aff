// The buttons of a lucky draw: one try or many, for an item. A try may be free from time to time.
//
//   m_buttons->OnSpin = Delegate<void(int32_t, bool)>::Of<&TurnTablePage::Spin>(this);
//   m_buttons->Show({.Item = ticket, .OneText = G::R(20370002), .ManyText = G::R(20370003)});
#pragma once

#include "ui/item/cost_item.h"
#include "ui/roulette/roulette_ui.h"
#include "ui/window/ui_window_widget.h"

struct SpinOffer {
  uint32_t Item = 0;           // one of it pays one try
  int32_t One = 1, Many = 10;  // how many tries a button stands for; without Many there is one button
  std::string OneText{}, ManyText{};
  uint32_t DiamondsEach = 0;  // for each item that is missing; 0: it can't be replaced
  std::string SkipTag{};      // under which name the player may choose not to be asked about diamonds again
  bool HasFree = false;
  uint32_t FreeAt = 0;  // server seconds, with HasFree: from then on one try is free
};

struct SpinButtons : Bound<SpinButtons, SpinButtonsView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;

  // After the player has paid with items or agreed to pay with diamonds.
  Delegate<void(int32_t tries, bool isFree)> OnSpin;

  void Show(const SpinOffer& offer);
  // While a run is shown.
  void SetEnabled(bool isEnabled);

  void OnClickOneBtn() { Spin(m_offer.One, IsFree()); }
  void OnClickManyBtn() { Spin(m_offer.Many, false); }

 private:
  bool IsFree() const;
  void ShowOne();
  void ShowCost(CostItem& cost, int32_t tries);
  void Spin(int32_t tries, bool isFree);

  SpinOffer m_offer;
  Handle<CostItem> m_costOne;
  Handle<CostItem> m_costMany;
};
