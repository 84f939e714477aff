/*
 * Shows rules as text and odds as a table, in one window with tabs. ShowRules builds the data,
 * with OddsTab's result as an optional second tab, and hands it to Init. Init keeps it, makes the
 * tab buttons and selects the first tab. Select then switches between text and table, depending on
 * whether the tab has Content.
 */
#include "ui/popup/common_activity_rule_ui.h"

#include "engine/ui/arrange.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

CARTabData CARTabData::CreateText(std::string content, std::string tabName) {
  CARTabData tab;
  tab.TabName = std::move(tabName);
  tab.Content = std::move(content);
  return tab;
}

CARTabData CARTabData::CreateProperty(std::vector<std::string> types, std::vector<std::string> rates,
                                      std::string tabName) {
  return CreatePropertyQuality({}, std::move(types), std::move(rates), std::move(tabName));
}

CARTabData CARTabData::CreatePropertyQuality(std::vector<int32_t> qualities, std::vector<std::string> types,
                                             std::vector<std::string> rates, std::string tabName) {
  CARTabData tab;
  tab.TabName = std::move(tabName);
  tab.Types = std::move(types);
  tab.Rates = std::move(rates);
  // Select reads Rates with the index of Types, so both must be equally long. Three types with two
  // rates get an empty third rate, and surplus rates are dropped.
  tab.Rates.resize(tab.Types.size());
  tab.Qualities = std::move(qualities);
  return tab;
}

// Types, Rates and Qualities grow together, so a skipped entry can't shift the colours of the rows
// after it.
CARTabData OddsTab(const List<Odds>& odds) {
  constexpr int32_t kOdds = 20360083, kNameAndCount = 21001176;
  CARTabData tab = CARTabData::CreateProperty({}, {}, G::R(kOdds));
  for (const Odds& each : odds) {
    if (each.IsUnknown) {
      tab.Types.emplace_back();
      tab.Rates.push_back(each.Rate);
      tab.Qualities.push_back(COLOR_NONE);
    }
    if (!each.Rewards || each.Rewards->AwardItemCnt == 0) continue;
    const auto prize = BootyHelper::GetBaseShowData(*each.Rewards->AwardItem[0]);
    tab.Types.push_back(G::R(kNameAndCount, prize->ItemName, prize->Num));
    tab.Rates.push_back(each.Rate);
    tab.Qualities.push_back(prize->Quality);
  }
  return tab;
}

void ShowRules(int32_t textId, std::optional<CARTabData> odds) {
  constexpr int32_t kRules = 20360082;
  CommonActivityRuleData data{G::R(kRules), {CARTabData::CreateText(G::R(textId), G::R(kRules))}};
  if (odds) data.TabDatas.push_back(*std::move(odds));
  UISys::Mgr().ShowWindowAsync<CommonActivityRuleUI>(
      [&](Handle<CommonActivityRuleUI> window) { window->Init(std::move(data)); });
}

void CARPropertyItem::SetValue(std::string_view type, std::string_view rate, int32_t quality) {
  m_textPropertType->SetText(type);
  m_textPro->SetText(rate);
  // Rows are used again for other tabs, so the gradient and tint of the last quality are undone
  // before the new one is set.
  for (Handle<Text> text : {m_textPropertType, m_textPro}) {
    VqUIUitl::DisableGradientColor(text->GetNode());
    text->Tint = m_plain;
    UICommonCfg::SetTextQualityColor(text, quality, true);
  }
}

void CommonActivityRuleUI::OnCreate() { UICommonCfg::SetAreaTypeFit(m_textTitle, true, true); }

void CommonActivityRuleUI::Init(CommonActivityRuleData data) {
  // Select(0) would throw without a tab.
  if (data.TabDatas.empty()) return Close();
  m_data = std::move(data);
  m_textTitle->SetText(m_data.Title);
  size_t count = m_data.TabDatas.size();
  FindChild("BG/Tabs")->SetActive(count > 1);
  // A single tab needs no button. m_tabs is then empty, and the loops over it do nothing.
  AdjustIconNum(m_tabs, count > 1 ? static_cast<int32_t>(count) : 0, m_tfTabNode, Handle<Node>(m_itemTab));
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i]->UpdateTabName(m_data.TabDatas[i].TabName, true);
    // OnClickTabBtn reads the index back as size_t, so i must keep that type.
    m_tabs[i]->BindClickEvent<&CommonActivityRuleUI::OnClickTabBtn>(this, i);
  }
  Select(0);
}

void CommonActivityRuleUI::Select(size_t index) {
  for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(i == index);
  const CARTabData& tab = m_data.TabDatas.at(index);
  m_tfRuleNode->SetActive(tab.Content.has_value());
  m_tfPropertyNode->SetActive(!tab.Content);
  m_textRuleContent->SetText(tab.Content.value_or(""));
  // A text tab has no Types, so this asks for zero rows.
  AdjustIconNum(m_proItems, static_cast<int32_t>(tab.Types.size()), m_tfContent, m_itemProperty, true);
  for (size_t i = 0; i < tab.Types.size(); ++i) {
    // Qualities may be shorter than Types, as CreateProperty leaves it empty; such rows keep the
    // plain colour.
    int32_t quality = i < tab.Qualities.size() ? tab.Qualities[i] : COLOR_NONE;
    m_proItems[i]->SetValue(tab.Types[i], tab.Rates[i], quality);
  }
  PlaceNow(*m_go);
}
