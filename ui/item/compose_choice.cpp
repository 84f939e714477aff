/*
 * Turns the kinds and levels on offer into ticks, tells whether a given pair passes them, and
 * writes them back to the record. A tick only reports through OnChoose; saving and showing the
 * grids anew is up to the owner. LeavesOut holds the central rule, that all ticked and none ticked
 * both leave nothing out, and saving, filtering and the hint picture all follow it.
 */
#include "ui/item/compose_choice.h"

#include <algorithm>

#include "base/format.h"
#include "game/save/client_save_data.h"
#include "game/text/text_config_mgr.h"

// --- the choice

static bool IsOn(const Handle<ComposeTick>& tick) { return tick->m_toggleTick->IsOn(); }

void ComposeChoice::BindMemberProperty() {
  m_used = CreateWidget<Grid>(m_scrollUsed->GetNode());
  m_made = CreateWidget<Grid>(m_scrollMade->GetNode());
}

void ComposeChoice::Init(const Kept& kept, Offer offer) {
  m_kept.emplace(kept);
  m_offer = std::move(offer);
  List<int32_t>& levels = m_offer.Levels;
  // Levels 1, 2 and 3 give ticks for 1 and 2. An empty list has no maximum to erase, hence the
  // test.
  if (!levels.empty()) levels.erase(std::ranges::max_element(levels));  // nothing comes out of the highest
  // Only both lists empty mean all. Kinds {2} without levels comes back as just that, with no
  // level ticked.
  const bool takesAll = kept.Kinds.empty() && kept.Levels.empty();
  const auto isOn = [=](const List<int32_t>& chosen, int32_t id) { return takesAll || chosen.Contains(id); };
  for (const Kind& kind : m_offer.Kinds)
    AddTick(m_kinds, m_tfKinds, kind.Id, kind.Name, isOn(kept.Kinds, kind.Id));
  for (int32_t level : levels)
    AddTick(m_levels, m_tfLevels, level, G::R(21002015, level), isOn(kept.Levels, level));
}
void ComposeChoice::AddTick(Ticks& ticks, Handle<Node> place, int32_t id, const std::string& name, bool isOn) {
  Handle<ComposeTick> tick = CreateWidgetByPrefab<ComposeTick>(m_itemTick, place);
  tick->Id = id;
  tick->m_textName->SetText(name);
  // Silently, since building the ticks is no choice of the player and OnChange isn't set yet.
  tick->m_toggleTick->SetIsOnSilently(isOn);
  tick->OnChange = Delegate<void()>::Fn(this, [this] { OnChoose(); });
  ticks.push_back(tick);
}

// With kinds 1 and 3 of four ticked and all levels on, it keeps {1, 3} and every level. If nothing
// is left out, both lists end up empty.
void ComposeChoice::Save() {
  auto read = [leavesOut = LeavesOut()](const Ticks& ticks, List<int32_t>& chosen) {
    chosen.clear();
    for (const Handle<ComposeTick>& tick : ticks) {
      if (leavesOut && IsOn(tick)) chosen.push_back(tick->Id);
    }
  };
  // m_kept holds references, so this fills the record's own lists, which must outlive this
  // widget's use of them.
  read(m_kinds, m_kept->Kinds);
  read(m_levels, m_kept->Levels);
  m_kept->Record.Save();
}

// Kinds and levels count together: one level ticked and no kind does leave out, and then Takes
// refuses everything.
bool ComposeChoice::LeavesOut() const {
  const bool areAllOn = std::ranges::all_of(m_kinds, IsOn) && std::ranges::all_of(m_levels, IsOn);
  const bool isNoneOn = std::ranges::none_of(m_kinds, IsOn) && std::ranges::none_of(m_levels, IsOn);
  return !areAllOn && !isNoneOn;
}
// An id without a tick never passes, even if all is taken. That keeps out the highest level, which
// Init dropped.
bool ComposeChoice::Takes(int32_t kind, int32_t level) const {
  const auto takes = [takesAll = !LeavesOut()](const Ticks& ticks, int32_t id) {
    return std::ranges::any_of(ticks,
                               [=](const auto& tick) { return tick->Id == id && (takesAll || IsOn(tick)); });
  };
  return takes(m_kinds, kind) && takes(m_levels, level);
}

void ComposeChoice::ShowItems(List<ComposeItem> used, List<ComposeItem> made) {
  // Else he wouldn't see on another day why there is nothing.
  m_imgLeavesOut->SetActive(LeavesOut());
  m_goNoUsed->SetActive(used.empty());
  m_goNoMade->SetActive(made.empty());
  Fill(*m_used, std::move(used));
  Fill(*m_made, std::move(made));
}
void ComposeChoice::Fill(Grid& grid, List<ComposeItem> items) const {
  size_t columns = m_offer.Columns;
  auto fill = [type = m_offer.ItemType](RewardItem& cell, const ComposeItem& item) {
    cell.InitItem(item.ItemId, 0, type);
    cell.SetNumStr(Format("{0}", item.Count));
  };
  ShowGrid(grid, std::move(items), columns, fill);
}

// The background comes and goes with the panel, because a tap on it closes the panel.
void ComposeChoice::ShowPanel(bool isShown) {
  m_goSelect->SetActive(isShown);
  m_btnSelectCloseBg->SetActive(isShown);
}
