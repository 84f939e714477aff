// The two pages of research: skills in lines, from below to above, and what they give together.
#include <cmath>
#include <numbers>

#include "base/dict.h"
#include "base/number.h"
#include "config/rows/attribute.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "features/league/tech/tech_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/league/league_windows.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;
using ResDef::LeagueSkillBaseConfig;

std::string GetPropertyDesc(uint32_t element) {
  constexpr int32_t kFirst = 21002020;
  constexpr uint32_t kLast = 7;
  return element >= 1 && element <= kLast ? G::R(kFirst + static_cast<int32_t>(element) - 1) : "";
}
std::string AsPercent(float share) {
  constexpr double kFourDigits = 10000;
  return Format("{0:0.##}", std::round(static_cast<double>(share) * 100 * kFourDigits) / kFourDigits);
}

// --- a skill

void LeagueTechSkillItem::RegisterEvent() {
  using A = IActorLogicEvent_Event;
  RefreshOn<&LeagueTechSkillItem::RefreshRedPoint>(A::OnMainPlayerBagDataChange);
  RefreshOnMoney<&LeagueTechSkillItem::RefreshRedPoint>();
}
void LeagueTechSkillItem::Init(const LeagueSkillBaseConfig& skill, int32_t place) {
  m_skillCfg = &skill;
  m_place = place;
  UISpriteHelper::SetSprite(m_imgTalentIcon, skill.SkillIcon);
  const uint32_t level = LeagueData().GetSkillLevel(skill.SkillType, skill.SkillID);
  m_imgTalentIcon->SetGray(level == 0);
  m_btnIconBg->GetNode()->Get<Image>()->SetGray(level == 0);
  m_goLevel->SetActive(level > 0);
  m_textLevel->SetText(std::to_string(level));
  m_goMaxTips->SetActive(level >= skill.LevelLimit);
  ShowBars();
  RefreshRedPoint();
}

// Shows lines to the skills in the line below that have to be learned first.
void LeagueTechSkillItem::ShowBars() {
  constexpr std::array<float, 6> kPlaces = {0, 0, -135, 135, -270, 270};  // as the layout has them
  constexpr float kLine = 196;
  const std::array bars = {m_imgButtonBar1, m_imgButtonBar2, m_imgButtonBar3, m_imgButtonBar4, m_imgButtonBar5};
  for (const auto& bar : bars) bar->SetActive(false);
  const auto first = LeagueTables().GetLeagueSkillUpLevelConfig(m_skillCfg->SkillID, 1);
  for (uint32_t id : m_skillCfg->PreSkillIdList) {
    const auto before = LeagueTables().GetLeagueSkillBaseConfig(id);
    if (!before || before->CurLineSortID < 1 || before->CurLineSortID > bars.size()) continue;
    const Handle<Image>& bar = bars[before->CurLineSortID - 1];
    const float aside = kPlaces[before->CurLineSortID] - kPlaces[static_cast<size_t>(m_place)];
    bar->SetActive(true);
    bar->GetNode()->GetRect()->Anchored = {aside / 2, -kLine / 2};
    bar->GetNode()->GetRect()->SizeDelta.y = std::hypot(aside, kLine);
    bar->GetNode()->Rotation = Quat::FromEuler({0, 0, std::atan2(aside, kLine) * 180 / std::numbers::pi_v<float>});
    const bool isLearned = LeagueData().GetSkillLevel(m_skillCfg->SkillType, m_skillCfg->SkillID) > 0;
    const uint32_t levelBefore = LeagueData().GetSkillLevel(m_skillCfg->SkillType, id);
    const bool isLit = isLearned || !first || (levelBefore > 0 && levelBefore >= first->NeedPreSkillLevel);
    UISpriteHelper::SetSprite(bar, isLit ? "path_on" : "path_off");
  }
}
void LeagueTechSkillItem::RefreshRedPoint() {
  m_tfRedPoint->SetActive(m_skillCfg && LeagueData().CheckSkillCanLvUp(m_skillCfg->SkillID));
}
void LeagueTechSkillItem::OnClickIconBgBtn() {
  UISys::Mgr().ShowWindowAsync<LeagueSkillLvUpTipsUI>([this](Handle<LeagueSkillLvUpTipsUI> tip) {
    tip->Init(*m_skillCfg);
    tip->PlaceAt(*m_btnIconBg->GetNode());
  });
}

// --- a line of skills

void LeagueTechSkillItemGroup::BindMemberProperty() {
  for (const auto& item : {m_itemLevelTalentItem1, m_itemLevelTalentItem2, m_itemLevelTalentItem3,
                           m_itemLevelTalentItem4, m_itemLevelTalentItem5})
    m_items.push_back(CreateWidget<LeagueTechSkillItem>(item));
}
// The first place is in the middle; with an even number of skills it stays empty.
void LeagueTechSkillItemGroup::SetData(const RowList<LeagueSkillBaseConfig>& skills) {
  const size_t count = skills.size() <= m_items.size() ? skills.size() : 0;
  const size_t first = count % 2 == 0 ? 1 : 0;
  for (size_t i = 0; i < m_items.size(); ++i) {
    const bool isTaken = i >= first && i < first + count;
    m_items[i]->m_go->SetActive(isTaken);
    if (isTaken) m_items[i]->Init(*skills[i - first], static_cast<int32_t>(i) + 1);
  }
}

// --- a tree

void LeagueTechPage::RegisterEvent() {
  using L = ILeagueUI_Event;
  AddUIEvent<&LeagueTechPage::Refresh>(m_kind == kOwnSkills ? L::OnLeagueRoleDataUpdate : L::LeagueUpdateSkill);
  AddUIEvent<&LeagueTechPage::LocatePreSkill>(L::LeagueGoPreSkill);
}
void LeagueTechPage::OnCreate() {
  AdjustIconNum(m_lines, static_cast<int32_t>(LeagueTables().GetMaxRow(m_kind)), m_tfContent, m_itemRow);
  Refresh();
}
void LeagueTechPage::OnDestroy() { UISys::Mgr().CloseWindow<LeagueSkillLvUpTipsUI>(); }

void LeagueTechPage::Refresh() {
  for (size_t i = 0; i < m_lines.size(); ++i) {
    const auto line = static_cast<uint32_t>(m_lines.size() - i);
    m_lines[i]->SetData(LeagueTables().GetLeagueSkillCfgListByTypeAndRow(m_kind, line));
  }
  uint32_t sum = 0;
  for (const auto& [skill, level] : LeagueData().Levels(m_kind)) sum += level;
  m_textLevel->SetText(G::R(21210116, sum, LeagueTables().GetTotalLevel(m_kind)));
  RefreshPropertyUI();
}

// The same attribute counts once for whole numbers and once for shares.
void LeagueTechPage::RefreshPropertyUI() {
  using Sums = Dict<uint32_t, Dict<int32_t, Dict<bool, float>>>;  // by element (0: the player), attribute, share
  Sums sums;
  for (const auto& [skill, level] : LeagueData().Levels(m_kind)) {
    const auto row = LeagueTables().GetLeagueSkillUpLevelConfig(skill, level);
    const auto base = LeagueTables().GetLeagueSkillBaseConfig(skill);
    if (!row) continue;
    for (const auto& attr : row->Attr) {
      if (!AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType)) continue;
      sums[row->TargetType != 0 ? row->ElementType : 0][attr.DataType][base && base->ProperShowType == 1] +=
          attr.Value;
    }
  }
  List<AttrRowData> rows;
  for (const auto& [element, attributes] : sums) {
    const std::string whose = element == 0 ? G::R(texts::kHero) : GetPropertyDesc(element);
    for (const auto& [attribute, kinds] : attributes) {
      const auto attr = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attribute);
      for (const auto& [isShare, value] : kinds) {
        if (!isShare && value < 1) continue;
        rows.push_back({.Icon = attr->Icon,
                        .Name = whose + attr->AttrShowName,
                        .Value = "+" + (isShare ? AsPercent(value) + "%" : Format("{0}", std::floor(value))),
                        .Title = whose + attr->AttrShowName,
                        .Description = attr->AttrDesc});
      }
    }
  }
  ShowAll(m_attributes, rows, m_rectAllProperty, m_itemDesc);
  m_goNothing->SetActive(rows.empty());
}

// Scrolls to the line below, where the skill lies that has to be learned first.
void LeagueTechPage::LocatePreSkill() {
  constexpr float kWay = 200;
  if (m_go->Active()) m_tfContent->GetRect()->Anchored.y += kWay;
}

struct LeagueTechTreeUI : Bound<LeagueTechTreeUI, LeagueTechTreeUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
    m_topCurrencyBar->SetShowType(CurrencyType::CURRENCY_GOLD, CurrencyType::CURRENCY_DIAMOND,
                                  CurrencyType::CURRENCY_LEAGUE_MONEY);
    m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfTabContent, m_tfPageContent, this);
    m_switchPageMgr->BindChildPage<LeaguePrivateSkillPage>(0, 21210126);
    m_switchPageMgr->BindChildPage<LeaguePublicSkillPage>(1, 21210127);
    m_switchPageMgr->CreatTab<SwitchTabItem>(0, m_itemTab, false, false);
  }
  void RegisterEvent() override {
    using L = ILeagueUI_Event;
    using A = IActorLogicEvent_Event;
    RefreshOn<&LeagueTechTreeUI::RefreshRed>(L::OnLeagueRoleDataUpdate, L::LeagueUpdateSkill,
                                             A::OnMainPlayerBagDataChange);
    RefreshOnMoney<&LeagueTechTreeUI::RefreshRed>();
  }
  void OnCreate() override { SetFit(m_rectContainer, true); }
  // `numbers`: the page, 0 for the player's own skills, 1 for those of the league.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    m_switchPageMgr->SwichPage(numbers.empty() ? 0 : numbers[0]);
    RefreshRed();
  }

 private:
  void RefreshRed() {
    for (const LeagueSkillKind kind : {kOwnSkills, kLeagueSkills})
      m_switchPageMgr->SetTabRedNode(static_cast<int32_t>(kind) - 1, LeagueData().CheckSkillsCanLvUpByType(kind));
  }

  Ref<SwitchPageMgr> m_switchPageMgr;
  Handle<CurrencyDisplayBlock> m_topCurrencyBar;
};

void InGame_league_tech() { RegisterLeagueWindows<LeagueTechTreeUI, LeagueSkillLvUpTipsUI>(); }
