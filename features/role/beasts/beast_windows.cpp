// The windows that tell what a beast is, and celebrate its breakthroughs.
#include "base/format.h"
#include "config/rows/divine_beast.h"
#include "features/role/beasts/beast_growth.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/tip_layer.h"

// --- what the beast is

UIWindowType ShengWuTuJianDescUI::GetWindowType() { return AboveOthers(*this, UIWindowType::WindowTop); }

void ShengWuTuJianDescUI::BindMemberProperty() {
  m_item = CreateWidget<ShengWuItem>(m_itemShengWuItem);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
}

void ShengWuTuJianDescUI::Init(int32_t id) {
  Ref<ShengWuData> beast = ShengWuDataMgr::Instance().GetShengWuDataContainNoActive(id);
  auto row = beast ? beast->ConfigData.BaseConfig : nullptr;
  if (!row) return;
  m_item->InitMaxItem(beast, ScrollType::Main, false);
  auto level = ShengWuTables().GetShengWuMaxLevelConfig(row->Quality);
  if (level) m_item->SetLevelTxt(Format("{0}", level->ShengWuLevel));
  m_item->SetLevelComponentVail(true);
  Show(beast, level, ShengWuTables().GetMaxShengWuUpStarConfig(id));
  constexpr int32_t kHighest = 21001232;
  m_textLevel->SetText(G::R(kHighest));
}
void ShengWuTuJianDescUI::ShowBeast(const Ref<ShengWuData>& beast) {
  constexpr int32_t kLevel = 20290010;
  if (!beast || !beast->ConfigData.BaseConfig) return;
  m_item->InitItem(beast, ScrollType::Main, false);
  Show(beast, beast->ConfigData.CurLevelConfig, beast->ConfigData.CurStarConfig);
  m_textLevel->SetText(G::R(kLevel, beast->Level));
}

// Shows what this level and this star give together.
void ShengWuTuJianDescUI::Show(const Ref<ShengWuData>& beast, Ptr<const ResDef::ShengWuUpLevelConfig> level,
                               Ptr<const ResDef::ShengWuUpStarConfig> star) {
  const ResDef::ShengWuBaseConfig& row = *beast->ConfigData.BaseConfig;
  m_item->SetActiveBtn(false);
  m_item->SetSuoActive(false);
  m_textShengWuName->SetText(row.ItemName);
  m_textShengWuDesc->SetText(row.TextDesc);
  UISpriteHelper::SetSprite(m_imgQualityBg, UICommonCfg::GetQualityBgIcon(row.Quality));
  m_textShengWuName->Tint = QualityOn(*m_textShengWuName, row.Quality);
  ShowBeastQuality(m_textQuality, row.Quality);
  ShowBeastSkill(m_textCharaDesc, m_imgSkill, star);

  Ref<ActorAttrImpactMgr> sum = MakeRef<ActorAttrImpactMgr>();
  if (level) sum->AddAttrImpact(level->ShengWuRoleAttr);
  if (star) sum->AddAttrImpact(star->ShengWuUpStarAttr);
  List<AttrRowData> rows = HeroRows(sum->listEffect(), {});
  ShowAll(m_attrs, rows, m_tfAttrs, m_itemAttr);

  List<uint32_t> ways;
  for (int32_t way : row.GetWay) {
    if (way > 0 && !beast->IsActive) ways.push_back(static_cast<uint32_t>(way));
  }
  m_ways->ShowWays(ways, Delegate<void()>::Of<&UIWindow::Close>(this));
}
void ShengWuTuJianDescUI::OnClickHelpBtn() { ShowNote(21001231); }
void ShengWuTuJianDescUI::OnClickHelpCharacBtn() { ShowNote(21108062); }

// --- a breakthrough

void ShengWuBreakSuccessUI::OnCreate() {
  constexpr uint32_t kBehind = 186, kOver = 187;
  CreateUIEffect(EffShengWuTuPo, m_tfEffTitle);
  CreateUIEffect(kOver, m_tfEffLvUp);
  CreateUIEffect(kBehind, m_tfEffLvDown);
  m_item = CreateWidget<ShengWuItem>(m_itemShengWuItem);
  m_change = CreateWidget<BeforeAfter>(m_itemChange);
}
void ShengWuBreakSuccessUI::OnAsked(const std::vector<int32_t>& numbers) {
  constexpr size_t kLevel = 3, kRefining = 2;
  if (numbers.size() != kLevel && numbers.size() != kRefining) return;
  const bool isLevel = numbers.size() == kLevel;
  Ref<ShengWuData> beast = ShengWuDataMgr::Instance().GetShengWuData(numbers[isLevel ? 2 : 0]);
  if (!beast) return;
  m_item->InitItem(beast, ScrollType::Main, true);
  m_item->SetActiveBtn(false);
  isLevel ? ShowLevel(numbers[0], numbers[1]) : ShowRefining(*beast, numbers[1]);
}

void ShengWuBreakSuccessUI::ShowLevel(int32_t oldLevel, int32_t quality) {
  m_item->SetLevelTxt(Format("{0}", oldLevel + 1));
  auto stateOf = [quality](int32_t level) {
    auto row = ShengWuTables().GetShengWuLevelConfig(quality, level);
    return BeforeAfter::State{Format("Lv{0}", level),
                              row ? std::span<const ResDef::ResAttrImpactData>(row->ShengWuRoleAttr)
                                  : std::span<const ResDef::ResAttrImpactData>()};
  };
  m_change->Reveal(stateOf(oldLevel), stateOf(oldLevel + 1));
}
// After a breakthrough the refined values stay, and a higher base comes below them.
void ShengWuBreakSuccessUI::ShowRefining(const ShengWuData& beast, int32_t oldLevel) {
  auto now = beast.ConfigData.CurRefineConfig;
  if (!now) return;
  m_item->SetRefineLevelTxt(oldLevel + 1);
  auto before = ShengWuTables().GetShengWuRefineConfig(now->RefineSchemeID, oldLevel);
  auto after = ShengWuTables().GetShengWuRefineConfig(now->RefineSchemeID, oldLevel + 1);
  if (!before || !after) return;
  std::vector<ResDef::ResAttrImpactData> old, next;
  auto add = [](auto& list, const ResDef::ShengWuRefineAttrEntry& attr, float refined) {
    ResDef::ResAttrImpactData& impact = list.emplace_back();
    impact.DataType = attr.DataType;
    impact.AddType = attr.AddType;
    impact.Value = attr.Value + refined;
  };
  for (size_t i = 0; i < static_cast<size_t>(before->RefineAttr.Count()); ++i) {
    add(old, before->RefineAttr[i], before->RefineAttr[i].MaxValue);
    add(next, after->RefineAttr[i], before->RefineAttr[i].MaxValue);
  }
  m_change->Reveal({Format("Lv{0}", oldLevel), old}, {Format("Lv{0}", oldLevel + 1), next});
}
