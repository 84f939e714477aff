// What has been drawn: cards that are turned over one after another, and each new or precious plant by itself.
#pragma once

#include "features/plants/summons/draw_buttons.h"
#include "ui/reward/new_plants.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

namespace net {
struct CSBuyBoxPlantEntry;
struct CSBuyPlantBoxRes;
}  // namespace net

struct DrawPlantItem : Bound<DrawPlantItem, DrawPlantItemView, UIWindowWidget> {
  void InitItem(const net::CSBuyBoxPlantEntry& drawn, bool isNew, bool isShownAlone);
  void Appear(float delay, Delegate<void()> done);
  void Flip(Delegate<void()> done);  // precious plants let the player wait

  int32_t PlantID = 0;
  bool IsShownAlone = false;

 private:
  void TurnOver();

  int32_t m_quality = 0;
  Handle<UIEffectGo> m_glow;
  Delegate<void()> m_done;
};

struct DrawPlantDisplayAllUI : Bound<DrawPlantDisplayAllUI, DrawPlantDisplayAllUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  bool IsFixedUI() override { return !m_isOver; }  // a tap beside the cards doesn't close it, either
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  // Called for an open window, it shows the cards of the next draw.
  void InitUI(const Ref<net::CSBuyPlantBoxRes>& res, const std::vector<int32_t>& newPlants);
  void OnClickReturnBtn();
  void OnClickShareBtn();                   // inside a host app
  bool IsOver() const { return m_isOver; }  // all cards lie face up

 private:
  void OnAppeared();
  void FlipNext();  // turns the next card that is shown alone, then all others
  void FlipRest();
  void OnFlipped(int32_t plantID, bool isShownAlone);
  void OnPlantClosed(int32_t plantID);
  // The player leaves, or draws again, only once he has seen all cards, and each new or precious plant by itself.
  void SetOver(bool isOver);

  int32_t m_boxID = 0;
  Handle<CurrencyDisplayBlock> m_purse;
  Handle<DrawButtons> m_draws;
  std::vector<Handle<DrawPlantItem>> m_cards;
  std::vector<int32_t> m_alone;  // plants that are still to be shown by themselves
  int32_t m_waiting = 0;         // cards that haven't appeared or turned over yet
  bool m_isOver = false;
};

struct DrawPlantDisplayPlantUI : Bound<DrawPlantDisplayPlantUI, DrawPlantDisplayPlantUIView, UIWindow>,
                                 ShowsNewPlants {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override;
  void OnCreate() override;
  void OnDestroy() override;
  void InitUI(int32_t plantID);                                               // for a plant that was drawn
  void ShowNewPlants(const Ref<DrawPlantDisplayPlantParam>& param) override;  // the window of rewards follows
  void OnClickNextBtn();
  void OnClickShareToGameClubBtn();

 private:
  bool ShowPlant(int32_t plantID);  // false for an unknown one
  void ShowRewards();               // called however the window closes

  Ref<DrawPlantDisplayPlantParam> m_param;
  size_t m_next = 0;
  int32_t m_drawn = 0;  // the plant of a draw; the draw goes on when the player has seen it
  Handle<class UIActorWidget> m_model;
  Handle<UIEffectGo> m_burst;
  Handle<UIEffectGo> m_glow;
};
