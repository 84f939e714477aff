// What the player lets a window compose at once: kinds and levels that he ticks, kept in a record on the device.
// Two grids show what is used up and what comes out of it.
//
//   m_choice = CreateWidget<ComposeChoice>(m_itemChoice);
//   m_choice->OnChoose = ...;   // a tick has changed: Save(), and show it all anew
//   m_choice->OnCompose = ...;  // the button
//   m_choice->Init({record, record.m_typePlayerSelect, record.m_levelPlayerSelect},
//                  {.Kinds = ..., .Levels = ...});
//
//   if (m_choice->Takes(stone->Type, stone->Level)) ...
//   m_choice->ShowItems(used, made);
//
// Nothing ticked at all means everything. What the player leaves out stays so on other days, until he ticks it.
#pragma once

#include <optional>

#include "ui/item/compose_choice_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/show_grid.h"

class BaseClientData;

struct ComposeItem {
  uint32_t ItemId = 0;
  uint32_t Count = 0;
};

struct ComposeRow : SquaresRow<ComposeRow, RewardItem, &ComposeRowView::m_itemCell> {};

struct ComposeTick : Bound<ComposeTick, ComposeTickView, UIWindowWidget> {
  void OnToggleTickChange(bool) { OnChange(); }

  int32_t Id = 0;
  Delegate<void()> OnChange;
};

struct ComposeChoice : Bound<ComposeChoice, ComposeChoiceView, UIWindowWidget> {
  // Where the choice is kept. Two empty lists mean all, also what a later version brings.
  struct Kept {
    BaseClientData& Record;
    List<int32_t>& Kinds;
    List<int32_t>& Levels;
  };
  struct Kind {
    int32_t Id = 0;
    std::string Name;
  };
  struct Offer {
    List<Kind> Kinds;
    List<int32_t> Levels;  // all that there are
    size_t Columns = 6;
    BootyItemType ItemType = BootyItemType::BOOTY_ITEM_TYPE_GOODS;
  };

  void BindMemberProperty() override;

  void Init(const Kept& kept, Offer offer);  // once
  void Save();                               // what is ticked now
  bool Takes(int32_t kind, int32_t level) const;
  void ShowItems(List<ComposeItem> used, List<ComposeItem> made);

  Delegate<void()> OnChoose;
  Delegate<void()> OnCompose;

  void OnClickSelectBtn() { ShowPanel(!m_goSelect->Active()); }
  void OnClickSelectCloseBgBtn() { ShowPanel(false); }
  void OnClickSureBtn() { OnCompose(); }

 private:
  using Grid = UILoopListViewWidget<ComposeRow>;
  using Ticks = std::vector<Handle<ComposeTick>>;
  void AddTick(Ticks& ticks, Handle<Node> place, int32_t id, const std::string& name, bool isOn);
  bool LeavesOut() const;
  void Fill(Grid& grid, List<ComposeItem> items) const;
  void ShowPanel(bool isShown);

  std::optional<Kept> m_kept;
  Offer m_offer;
  Ticks m_kinds;
  Ticks m_levels;
  Handle<Grid> m_used;
  Handle<Grid> m_made;
};
