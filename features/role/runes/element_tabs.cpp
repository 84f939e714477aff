#include "features/role/runes/element_tabs.h"

#include <algorithm>

#include "config/rows/rune.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

namespace {
struct ElementLook {
  uint32_t MagicType;
  std::string_view Selected;
};
// The elements in this order; the tab for all stands before them.
constexpr ElementLook kLooks[] = {
    {1, "fw_tab_01"}, {2, "fw_tab_05"}, {3, "fw_tab_02"}, {4, "fw_tab_04"}, {6, "fw_tab_03"}};

const ElementLook* LookOf(uint32_t magicType) {
  return std::find_if(std::begin(kLooks), std::end(kLooks),
                      [&](auto& look) { return look.MagicType == magicType; });
}
}  // namespace

void RuneElementTabs::Init(Delegate<void(uint32_t)> onPick) {
  m_onPick = std::move(onPick);
  auto pages = FuWenTables().GetPageShowConfigList();
  auto place = [](auto page) { return (LookOf(page->MagicType) - kLooks + 1) % (std::ssize(kLooks) + 1); };
  std::stable_sort(pages.begin(), pages.end(), [&](auto a, auto b) { return place(a) < place(b); });
  ShowAll(m_tabs, pages, m_go, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, auto& each) {
    const ResDef::FuWenPageShowConfig& page = *each;
    tab.UpdateTabName(page.TabName, false);
    tab.BindClickEvent<&RuneElementTabs::OnClick>(this, page.MagicType);
    std::string icon = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(page.MagicType));
    tab.SetTabIcon(icon, icon);
    if (LookOf(page.MagicType) != std::end(kLooks)) tab.SetTabBg(LookOf(page.MagicType)->Selected, "");
  });
}

void RuneElementTabs::Select(uint32_t magicType) {
  for (const auto& tab : m_tabs) tab->SetState(tab->EventParam1<uint32_t>() == magicType);
}
void RuneElementTabs::ShowRed(const std::function<bool(uint32_t)>& isRed) {
  for (const auto& tab : m_tabs) tab->SetRedNote(isRed(tab->EventParam1<uint32_t>()));
}
