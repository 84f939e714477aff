// Windows that list all goods, pieces of equipment or gems of the tables, and give the player any of them.
#include "base/text.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "features/developers/gm_console/gm_console.h"
#include "features/developers/gm_console/gm_console_ui.h"
#include "game/net/qex_util.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
// Points into the tables, which stay.
struct Pickable {
  uint32_t Id;
  std::string_view Name;
  BootyItemType Type;
};

using enum BootyItemType;

// Makes a new list on each call, so a search may throw entries out of it without harm to the next
// one.
List<Pickable> AllGoods() {
  List<Pickable> all;
  for (auto row : ItemTables().GetGoodsAllConfigs()) {
    all.push_back({row->ItemID, row->NameTextId, BOOTY_ITEM_TYPE_GOODS});
  }
  return all;
}
List<Pickable> AllEquipment() {
  List<Pickable> all;
  for (auto row : ItemTables().GetDicEquiCfg()) {
    all.push_back({row->ItemID, row->NameTextId, BOOTY_ITEM_TYPE_EQUIP});
  }
  return all;
}
// Gems have rows among the goods, too.
List<Pickable> AllGems() {
  List<Pickable> all;
  for (auto row : ItemTables().GetDicGemCfg()) {
    // Marked as goods, so the icon and the description treat a gem like any other item of that
    // kind.
    all.push_back({static_cast<uint32_t>(row->ItemID), row->Name, BOOTY_ITEM_TYPE_GOODS});
  }
  return all;
}

// Equipment has its text id in its own row, which must exist for the id, as it does for items
// listed from that table. Everything else is described through the gem lookup.
std::string DescriptionOf(const Pickable& item) {
  ItemConfigMgr& items = ItemTables();
  if (item.Type == BOOTY_ITEM_TYPE_EQUIP) {
    return TextConfigMgr::GetText(static_cast<int32_t>(items.GetEquipCfg(item.Id)->DescriptionTextId));
  }
  return items.GetGemBaseConfigDesc(item.Id);
}
}  // namespace

struct GMItemRow : Bound<GMItemRow, GMItemRowView, UILoopItemWidget<GMItemRow>> {
  void BindMemberProperty() override { m_icon = CreateWidget<RewardItem>(m_itemIcon); }

  // Sets every text, even an empty description, so nothing of an item shown earlier stays in the
  // row. The id is kept for the button.
  void UpdateUI(const Pickable& item, bool isDescribed) {
    m_id = item.Id;
    m_icon->InitItem(item.Id, 1, item.Type);
    m_textName->SetText(item.Name);
    m_textId->SetText(Format("ID:{0}", item.Id));
    m_textDesc->SetText(isDescribed ? DescriptionOf(item) : "");
  }
  void OnClickGetBtn() {
    int32_t count = 1;
    // An empty field means one piece, and " 5 " means five. Text that is no number sends no
    // command at all.
    bool isCount = m_inputField->GetText().empty() || ParseNumber(Trim(m_inputField->GetText()), count);
    if (isCount) QexUtil::ExcuteGM(Format("additem {0} {1}", m_id, count));
  }

 private:
  Handle<RewardItem> m_icon;
  uint32_t m_id = 0;
};

// The row's id begins with what was typed, or its name holds it.
template <class Self, List<Pickable> (*All)()>
struct GMPicker : Bound<Self, GMGoodsUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  void BindMemberProperty() override {
    // The base class depends on the template's parameters, so its members are found only through
    // "this".
    m_list = this->template CreateWidget<UILoopListViewWidget<GMItemRow>>(this->m_scrollItems->GetNode());
  }
  // An empty key is contained in every name and begins every id, so the window opens with the full
  // list.
  void OnCreate() override { Search(""); }
  void OnClickSearchBtn() { Search(this->m_inputField->GetText()); }

 private:
  void Search(std::string_view typed) {
    const std::string_view key = Trim(typed);
    List<Pickable> items = All();
    int32_t number = 0;
    // The number itself isn't used, only whether there is one. Ids are compared as text: "300"
    // keeps 300 and 3001 but not 1300.
    bool isId = ParseNumber(key, number);
    std::erase_if(items, [&](const Pickable& item) {
      return isId ? !std::to_string(item.Id).starts_with(key) : item.Name.find(key) == item.Name.npos;
    });
    // Decided at compile time for each picker: equipment and gems show descriptions, goods don't.
    constexpr bool kIsDescribed = All != &AllGoods;
    // The list is handed over whole. The names in it are views into the tables, so they stay good
    // after this search ends.
    m_list->ShowAll(std::move(items),
                    [](GMItemRow& row, const Pickable& item) { row.UpdateUI(item, kIsDescribed); });
    m_list->LoopRectView->ResetListView();
  }
  Handle<UILoopListViewWidget<GMItemRow>> m_list;
};

// Each picker is a type of its own, as windows are registered and opened by type name. All three
// share one layout view and differ only in the function that lists their items.
struct GMGoodsUI : GMPicker<GMGoodsUI, &AllGoods> {};
struct GMEquipUI : GMPicker<GMEquipUI, &AllEquipment> {};
struct GMGemUI : GMPicker<GMGemUI, &AllGems> {};

void AddItemPickers() { RegisterWindows<GMGoodsUI, GMEquipUI, GMGemUI>(); }
