// Rules and odds: each tab has a text, or a table of two columns.
//
//   UISys::Mgr().ShowWindowAsync<CommonActivityRuleUI>([](auto window) {
//     window->Init({"Rules", {CARTabData::CreateText(rules, "Rules"), CARTabData::CreateProperty(names, odds,
//     "Odds")}});
//   });
//
// Most activities have one text, and draws the odds of what can be won:
//
//   ShowRules(20360081, OddsTab({{grid->BootyList, grid->ShowRate}, ...}));
#pragma once

#include <optional>

#include "base/list.h"
#include "base/ref.h"
#include "ui/popup/popup_ui.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSBootyAwardList;
}

struct CARTabData {
  static CARTabData CreateText(std::string content, std::string tabName);
  static CARTabData CreateProperty(std::vector<std::string> types, std::vector<std::string> rates,
                                   std::string tabName);
  static CARTabData CreatePropertyQuality(std::vector<int32_t> qualities, std::vector<std::string> types,
                                          std::vector<std::string> rates, std::string tabName);

  std::string TabName;
  std::optional<std::string> Content;  // none: a table
  std::vector<std::string> Types;
  std::vector<std::string> Rates;
  std::vector<int32_t> Qualities;  // colours its rows
};

// What a draw can bring, and how likely it is: a line for the first of its rewards, in the colour of its quality.
struct Odds {
  Ref<net::CSBootyAwardList> Rewards;
  std::string Rate;
  bool IsUnknown = false;  // nobody has chosen the reward yet: a line with the rate alone
};
CARTabData OddsTab(const List<Odds>& odds);
void ShowRules(int32_t textId, std::optional<CARTabData> odds = {});

struct CommonActivityRuleData {
  std::string Title;
  std::vector<CARTabData> TabDatas;
};

struct CARPropertyItem : Bound<CARPropertyItem, CARPropertyItemView, UIWindowWidget> {
  void OnCreate() override { m_plain = m_textPropertType->Tint; }
  void SetValue(std::string_view type, std::string_view rate,
                int32_t quality);  // COLOR_NONE: as the layout has it

 private:
  Color m_plain;
};

struct CommonActivityRuleUI : Bound<CommonActivityRuleUI, CommonActivityRuleUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void Init(CommonActivityRuleData data);

 private:
  void OnClickTabBtn(Handle<SwitchTabItem> tab) { Select(tab->EventParam1<size_t>()); }
  void Select(size_t index);

  CommonActivityRuleData m_data;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  std::vector<Handle<CARPropertyItem>> m_proItems;
};
