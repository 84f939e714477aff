// Celebrates gold or diamonds that the player has got: they fly to their counters.
#pragma once

#include <array>

#include "ui/popup/popup_ui.h"
#include "ui/window/tip_layer.h"

namespace ResDef {
enum class BootyItemType : int32_t;
}

struct CurrencyGetEffectUI : Bound<CurrencyGetEffectUI, CurrencyGetEffectUIView, UIWindow> {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NoneType; }
  void OnUpdate() override { StayAbove(*this); }

  void ShowGoldEffect();
  void ShowDiamondEffect();

 private:
  struct Kind {  // numbers of effects and of the sound
    uint32_t Begins;
    uint32_t Flies;
    uint32_t Arrives;
    int32_t Sound;
    ResDef::BootyItemType Gain;
  };
  using Carriers = std::array<Handle<Node>, 3>;
  void ShowEffect(Handle<GameTimer>& timer, const Kind& kind, const Carriers& carriers, Handle<Node> target);
  void OnEffectOverAll();

  Handle<GameTimer> m_goldTimer;  // runs while gold flies
  Handle<GameTimer> m_diamondTimer;
};
