// The buttons of a lucky draw: one try or many, for an item or a currency. A try may be free from time to time.
//
//   m_buttons->OnSpin = Delegate<void(int32_t)>::Of<&TurnTablePage::Spin>(this);
//   m_buttons->Show({.Item = ticket, .OneText = G::R(20370002), .ManyText = G::R(20370003)});
#pragma once

#include "ui/roulette/draw_button.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct SpinOffer {
  uint32_t Item = 0;             // one of it pays one try
  ResDef::CurrencyType Money{};  // in place of it, with the price of each button
  uint32_t OnePrice = 0, ManyPrice = 0;
  int32_t One = 1, Many = 10;  // how many tries a button stands for; without Many there is one button
  std::string OneText{}, ManyText{};
  uint32_t DiamondsEach = 0;        // for each item that is missing; 0: it can't be replaced
  std::string SkipTag{};            // under which name the player may choose not to be asked about diamonds again
  ResDef::ActivityType Activity{};  // after its end nobody pays diamonds, and nothing gets free; 0: it has none
  bool HasFree = false;
  uint32_t FreeAt = 0;        // server seconds, with HasFree: from then on one try is free
  int32_t FreeIn = 20370011;  // the text with the time until then
};

struct SpinButtons : Bound<SpinButtons, SpinButtonsView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;
  void RegisterEvent() override;

  // Called once the player has what the tries cost, or has agreed to pay with diamonds.
  Delegate<void(int32_t tries)> OnSpin;
  // Asked before anything else; it tells the player why he can't. None: he always can.
  Delegate<bool()> MaySpin;

  void Show(const SpinOffer& offer);

 private:
  void OnActivities();
  bool GivesFree() const;
  bool IsFree() const;
  void ShowOne();
  void ShowPrice(DrawButton& button, const std::string& name, int32_t tries, uint32_t price);
  void Spin(Handle<DrawButton> button);

  SpinOffer m_offer;
  Handle<DrawButton> m_one;
  Handle<DrawButton> m_many;
};
