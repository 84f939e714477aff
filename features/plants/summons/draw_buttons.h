// What stands on the page of a box, and again where a draw is shown: its buttons, and its blessing.
#pragma once

#include "features/plants/summons/summons_ui.h"
#include "ui/currency/currency_display_block.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/roulette/draw_button.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
enum class DrawPanelType : int32_t;
}

// Shows diamonds and the tickets of the panel's boxes in the currency bar.
void ShowTickets(CurrencyDisplayBlock& purse, ResDef::DrawPanelType panel);

struct DrawButtons : Bound<DrawButtons, DrawButtonsView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(int32_t boxID, bool isAgain);
  void Refresh();

 private:
  void OnDraw(Handle<DrawButton> button);

  int32_t m_boxID = 0;
  bool m_isAgain = false;
  Handle<DrawButton> m_one;
  Handle<DrawButton> m_ten;
};

struct BlessingSlot : Bound<BlessingSlot, BlessingSlotView, UIEventItem<BlessingSlot>> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(int32_t boxID);

 private:
  void Refresh();
  void OnTap(Handle<BlessingSlot>) { Choose(); }
  void OnTapPlant(uint32_t) { Choose(); }
  void Choose();  // chooses the plant, or takes it when the blessing is full

  int32_t m_boxID = 0;
  Handle<CommHeadItem> m_plant;
};
